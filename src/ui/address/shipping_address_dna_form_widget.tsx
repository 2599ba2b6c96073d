import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CountryData } from '../../api/locations/location_repository'
import {
  AddressInput,
  AddressLineInput,
  CityInput,
  Email,
  Fullname,
  PhoneInput,
  PostalInput,
  StateInput,
} from '../inputs/inputs'
import {
  changeCountry,
  hasStates,
  isThailand,
  type ShippingAddressFullForm,
} from '../inputs/shipping_address_full_form'
import { space } from '../theme'
import {
  AddressFormWidget,
  AddressLineFormWidget,
  CityFormWidget,
  EmailFormWidget,
  FullnameFormWidget,
  PhoneNumberFormWidget,
  PostalFormWidget,
  StateFormWidget,
} from './address_fields'
import type { CountryWarning } from './change_other_country_modal'
import { useFormChanges } from './form_changes'
import { CountryFormWidget, type PlacesProps, ThaiPlaceFields } from './place_fields'
import { ShippingWithinCountryLabel } from './shipping_within_country_label'

interface ShippingAddressDNAFormWidgetProps extends PlacesProps {
  readonly input: ShippingAddressFullForm
  /** Countries to which the shop delivers. The key is the country code. Null while they are loading. */
  readonly countryMapping: ReadonlyMap<string, CountryData> | null
  readonly onChanged: (form: ShippingAddressFullForm) => void
  readonly showCountry: boolean
  /** Shown when the user wants to change the country. */
  readonly countryWarning?: CountryWarning
}

/** Form for a delivery address in any country. */
export function ShippingAddressDNAFormWidget({
  input: form,
  countryMapping,
  onChanged,
  showCountry,
  countryWarning = 'description',
  ...places
}: ShippingAddressDNAFormWidgetProps) {
  const { t } = useTranslation()
  const [firstCountry] = useState(form.country)
  const change = useFormChanges(form, onChanged)

  return (
    <View style={styles.fields}>
      <FullnameFormWidget
        input={form.fullname}
        label={t('shippingForm.fullname')}
        countryCode={isThailand(form) ? form.country : firstCountry}
        onChanged={(text) => change(() => ({ fullname: Fullname.dirty(text) }))}
      />
      <EmailFormWidget
        input={form.email}
        label={t('shippingForm.email')}
        onChanged={(text) => change(() => ({ email: Email.dirty(text) }))}
      />
      {countryMapping ? (
        <Country
          country={form.country}
          countryMapping={countryMapping}
          warning={countryWarning}
          // In a region such as "EU", the form has selected a country by itself. Let the customer see it.
          isShown={showCountry || !countryMapping.has(firstCountry)}
          onChanged={(code) => change((latest) => changeCountry(latest, code))}
        />
      ) : (
        showCountry && <ShippingWithinCountryLabel countryName="…" warning={countryWarning} />
      )}
      {isThailand(form) ? (
        <>
          <AddressFormWidget
            input={form.address}
            label={t('shippingForm.address')}
            onChanged={(text) => change(() => ({ address: AddressInput.dirty(text) }))}
          />
          <ThaiPlaceFields input={form} {...places} onChanged={change} />
        </>
      ) : (
        <>
          <StateFormWidget
            input={form.state}
            label={t('shippingForm.state')}
            isOptional={!hasStates(form)}
            onChanged={(text) => change(() => ({ state: StateInput.dirty(text) }))}
          />
          <CityFormWidget
            input={form.city}
            label={t('shippingForm.city')}
            onChanged={(text) => change(() => ({ city: CityInput.dirty(text) }))}
          />
          <AddressLineFormWidget
            input={form.addressLine1}
            label={t('shippingForm.addressLine1')}
            hint={t('shippingForm.addressLine1')}
            kind="addressLine1"
            onChanged={(text) => change(() => ({ addressLine1: AddressLineInput.dirty(text) }))}
          />
          <AddressLineFormWidget
            input={form.addressLine2}
            label={t('shippingForm.addressLine2')}
            hint={t('shippingForm.addressLine2')}
            kind="addressLine2"
            isOptional
            onChanged={(text) => change(() => ({ addressLine2: AddressLineInput.dirty(text) }))}
          />
          <PostalFormWidget
            input={form.postalCode}
            label={t('shippingForm.postalCode')}
            isOptional={!hasStates(form)}
            onChanged={(text) => change(() => ({ postalCode: PostalInput.dirty(text) }))}
          />
        </>
      )}
      <PhoneNumberFormWidget
        input={form.phone}
        label={t('shippingForm.phoneNumber')}
        onChanged={(text) => change(() => ({ phone: PhoneInput.dirty(text) }))}
      />
    </View>
  )
}

interface CountryProps {
  readonly country: string
  readonly countryMapping: ReadonlyMap<string, CountryData>
  readonly warning: CountryWarning
  readonly isShown: boolean
  readonly onChanged: (countryCode: string) => void
}

function Country({ country, countryMapping, warning, isShown, onChanged }: CountryProps) {
  const { t } = useTranslation()
  // Keep the field visible after the user has selected a country.
  const [isAlwaysShown] = useState(isShown)
  const [isEditing, setIsEditing] = useState(!countryMapping.has(country))
  if (!isAlwaysShown) return null
  if (isEditing) {
    return (
      <CountryFormWidget
        label={t('shippingForm.country')}
        value={country}
        countryMapping={countryMapping}
        onChanged={onChanged}
      />
    )
  }
  const countryName = countryMapping.get(country)?.countryName ?? ''
  return <ShippingWithinCountryLabel countryName={countryName} warning={warning} onEdit={() => setIsEditing(true)} />
}

const styles = StyleSheet.create({ fields: { gap: space.m } })
