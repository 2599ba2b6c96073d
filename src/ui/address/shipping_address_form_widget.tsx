import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AddressInput, PhoneInput } from '../inputs/inputs'
import type { ShippingAddressForm } from '../inputs/shipping_address_form'
import { space } from '../theme'
import { AddressFormWidget, PhoneNumberFormWidget } from './address_fields'
import { useFormChanges } from './form_changes'
import { type PlacesProps, ThaiPlaceFields } from './place_fields'

interface ShippingAddressFormWidgetProps extends PlacesProps {
  readonly input: ShippingAddressForm
  readonly onChanged: (form: ShippingAddressForm) => void
}

/** Form for a delivery address in Thailand. */
export function ShippingAddressFormWidget({ input, onChanged, ...places }: ShippingAddressFormWidgetProps) {
  const { t } = useTranslation()
  const change = useFormChanges(input, onChanged)
  const { address, phone, status } = input
  return (
    <View style={styles.fields}>
      <AddressFormWidget
        input={address}
        label={t('shippingForm.address')}
        onChanged={(text) => change(() => ({ address: AddressInput.dirty(text) }))}
        status={status}
      />
      <ThaiPlaceFields input={input} {...places} onChanged={change} status={status} />
      <PhoneNumberFormWidget
        input={phone}
        label={t('shippingForm.phoneNumber')}
        onChanged={(text) => change(() => ({ phone: PhoneInput.dirty(text) }))}
        status={status}
      />
    </View>
  )
}

const styles = StyleSheet.create({ fields: { gap: space.m } })
