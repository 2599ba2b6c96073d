import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ShippingAddressForm } from '../inputs/shipping_address_form'
import { space } from '../theme'
import { AddressFormWidget, PhoneNumberFormWidget } from './address_fields'
import { ThaiPlaceFields, type ThaiPlaceFieldsProps } from './place_fields'

interface ShippingAddressFormWidgetProps extends Omit<ThaiPlaceFieldsProps, 'status'> {
  readonly input: ShippingAddressForm
  readonly onAddressChanged: (text: string) => void
  readonly onPhoneNumberChanged: (text: string) => void
}

/**
 * The fields of a delivery address in Thailand, for the inside of a `FormPage`. It tells its caller of each change;
 * `chooseProvince` and its sisters say what the change empties.
 */
export function ShippingAddressFormWidget({
  input,
  onAddressChanged,
  onPhoneNumberChanged,
  ...places
}: ShippingAddressFormWidgetProps) {
  const { t } = useTranslation()
  const { address, phone, status } = input
  return (
    <View style={styles.fields}>
      <AddressFormWidget
        input={address}
        label={t('shippingForm.address')}
        onChanged={onAddressChanged}
        status={status}
      />
      <ThaiPlaceFields {...places} input={input} status={status} />
      <PhoneNumberFormWidget input={phone} label={t('label.phone')} onChanged={onPhoneNumberChanged} status={status} />
    </View>
  )
}

const styles = StyleSheet.create({ fields: { gap: space.m } })
