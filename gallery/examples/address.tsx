import { type ReactNode, Suspense, use, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { LocationRepository } from '../../src/api/locations/location_repository'
import { ShippingAddressRepository } from '../../src/api/locations/shipping_address_repository'
import { userRepository } from '../../src/session/user_repository'
import { showChangeOtherCountryModal } from '../../src/ui/address/change_other_country_modal'
import { ShippingAddressDNAFormWidget } from '../../src/ui/address/shipping_address_dna_form_widget'
import { ShippingAddressFormWidget } from '../../src/ui/address/shipping_address_form_widget'
import { FormPage } from '../../src/ui/forms/form_page'
import {
  AddressInput,
  AddressLineInput,
  CityInput,
  DistrictInput,
  Email,
  Fullname,
  PhoneInput,
  PostalInput,
  ProvinceInput,
  StateInput,
  SubDistrictInput,
  ZipcodeInput,
} from '../../src/ui/inputs/inputs'
import { emptyShippingAddressForm, validateAddressForm } from '../../src/ui/inputs/shipping_address_form'
import {
  emptyShippingAddressFullForm,
  type ShippingAddressFullForm,
} from '../../src/ui/inputs/shipping_address_full_form'
import { Opened } from '../opened'

export const InThailand = () => <FullForm country="TH" />
export const InThailandFilledIn = () => <FullForm country="TH" changes={inBangkok} />
export const Abroad = () => <FullForm country="DE" />
export const AbroadWithErrors = () => <FullForm country="US" changes={invalid} />
export const UnsupportedCountry = () => <FullForm country="IS" changes={inBerlin} />
export const CareWithErrors = () => <CareForm />
export const ChangeCountry = () => <Opened by={askForCountry} />

const askForCountry = () => showChangeOtherCountryModal(() => {}, 'description')

const person = {
  fullname: Fullname.dirty('Somchai Jaidee'),
  email: Email.dirty('somchai@velmor.example'),
  phone: PhoneInput.dirty('0812345678'),
}
const inBangkok = {
  ...person,
  address: AddressInput.dirty('88/12 Soi Sukhumvit 55, Thong Lo Tower, Floor 14'),
  province: ProvinceInput.dirty('Bangkok'),
  district: DistrictInput.dirty('Watthana'),
  subDistrict: SubDistrictInput.dirty('Khlong Tan Nuea'),
  zipcode: ZipcodeInput.dirty('10110'),
}
const inBerlin = {
  ...person,
  state: StateInput.dirty('Berlin'),
  city: CityInput.dirty('Berlin'),
  addressLine1: AddressLineInput.dirty('Torstrasse 140'),
  addressLine2: AddressLineInput.dirty('c/o Schneider, 3rd floor'),
  postalCode: PostalInput.dirty('10119'),
}
const invalid = {
  fullname: Fullname.dirty(''),
  email: Email.dirty('somchai'),
  phone: PhoneInput.dirty(''),
  state: StateInput.dirty(''),
  city: CityInput.dirty(''),
  addressLine1: AddressLineInput.dirty(''),
  addressLine2: AddressLineInput.dirty(''),
  postalCode: PostalInput.dirty(''),
}

interface FullFormProps {
  readonly country: string
  readonly changes?: Partial<ShippingAddressFullForm>
}

const FullForm = (form: FullFormProps) => (
  <FormInRegion region={form.country}>
    <FullFormFields {...form} />
  </FormInRegion>
)

function FullFormFields({ country, changes }: FullFormProps) {
  const [form, setForm] = useState({ ...emptyShippingAddressFullForm(country), ...changes })
  return <ShippingAddressDNAFormWidget {...useLocations()} input={form} onChanged={setForm} showCountry />
}

const CareForm = () => (
  <FormInRegion region="TH">
    <CareFormFields />
  </FormInRegion>
)

function CareFormFields() {
  const [form, setForm] = useState(validateAddressForm(emptyShippingAddressForm))
  const { places, onReloadPlaces } = useLocations()
  return <ShippingAddressFormWidget input={form} onChanged={setForm} {...{ places, onReloadPlaces }} />
}

function FormInRegion({ region, children }: { readonly region: string; readonly children: ReactNode }) {
  const { t } = useTranslation()
  useState(() => userRepository.setRegion({ key: region, currency: null, countryCodes: [] }))
  return (
    <FormPage title={t('shippingForm.address')}>
      <Suspense>{children}</Suspense>
    </FormPage>
  )
}

const locationsPromise = Promise.all([
  new ShippingAddressRepository().getShippingAddress(),
  new LocationRepository().getCountries(),
])

function useLocations() {
  const [{ data: addressInfo }, { data: countryMapping }] = use(locationsPromise)
  if (!addressInfo || !countryMapping) throw new Error('The countries and Thai places did not load')
  const places = { addressInfo, placesStatus: 'success', placesFailure: '' } as const
  return { places, onReloadPlaces: () => {}, countryMapping }
}
