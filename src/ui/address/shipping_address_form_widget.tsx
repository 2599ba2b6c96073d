import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { ShippingAddressData } from '../../api/locations/thai_addresses'
import { AddressInput, PhoneInput } from '../inputs/inputs'
import type { ShippingAddressForm } from '../inputs/shipping_address_form'
import { space } from '../theme'
import { AddressFormWidget, PhoneNumberFormWidget } from './address_fields'
import { useFormChanges } from './form_changes'
import { ThaiPlaceFields } from './place_fields'

interface ShippingAddressFormWidgetProps {
  readonly input: ShippingAddressForm
  readonly addressData: ShippingAddressData
  readonly onChanged: (form: ShippingAddressForm) => void
}

/** Form for a delivery address in Thailand. */
export function ShippingAddressFormWidget({ input, addressData, onChanged }: ShippingAddressFormWidgetProps) {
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
      <ThaiPlaceFields input={input} addressData={addressData} onChanged={change} status={status} />
      <PhoneNumberFormWidget
        input={phone}
        label={t('label.phone')}
        onChanged={(text) => change(() => ({ phone: PhoneInput.dirty(text) }))}
        status={status}
      />
    </View>
  )
}

const styles = StyleSheet.create({ fields: { gap: space.m } })
