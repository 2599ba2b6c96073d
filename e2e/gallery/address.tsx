import i18next from 'i18next'
import { useEffect, useState } from 'react'
import { type CountryData, LocationRepository } from '../../src/api/locations/location_repository'
import { ShippingAddressRepository } from '../../src/api/locations/shipping_address_repository'
import type { ShippingAddressData } from '../../src/api/locations/thai_addresses'
import { userRepository } from '../../src/session/user_repository'
import { showChangeOtherCountryModal } from '../../src/ui/address/change_other_country_modal'
import { ShippingAddressDNAFormWidget } from '../../src/ui/address/shipping_address_dna_form_widget'
import { ShippingAddressFormWidget } from '../../src/ui/address/shipping_address_form_widget'
import { FormPage } from '../../src/ui/form_page'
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
import { emptyShippingAddressForm, type ShippingAddressForm } from '../../src/ui/inputs/shipping_address_form'
import {
  emptyShippingAddressFullForm,
  type ShippingAddressFullForm,
} from '../../src/ui/inputs/shipping_address_full_form'
import { chooseDistrict, chooseProvince, chooseSubDistrict } from '../../src/ui/inputs/thai_place'
import { currentLanguage } from '../../src/ui/texts'
import { Opened } from '../opened'

export const InThailand = () => <FullForm country="TH" />
export const InThailandFilledIn = () => <FullForm country="TH" changes={inBangkok} />
export const Abroad = () => <FullForm country="EU" />
export const AbroadFilledIn = () => <FullForm country="DE" changes={inBerlin} />
export const AbroadEmptied = () => <FullForm country="US" changes={emptied} />
export const ForCare = () => <CareForm />
export const ForCareChecked = () => <CareForm changes={{ status: 'invalid' }} />
export const ChangeCountry = () => <Opened by={askForCountry} />

const askForCountry = () => showChangeOtherCountryModal(() => {})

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
const emptied = {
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

function FullForm({ country, changes }: FullFormProps) {
  useRegion(country)
  const [form, setForm] = useState({ ...emptyShippingAddressFullForm(country), ...changes })
  const places = usePlaces()
  const countries = useLoaded<ReadonlyMap<string, CountryData>>(() => new LocationRepository().getCountries())
  return (
    <FormPage title={i18next.t('shippingForm.address')}>
      <ShippingAddressDNAFormWidget
        input={form}
        addressData={places}
        countryMapping={countries}
        onChanged={setForm}
        showCountry
      />
    </FormPage>
  )
}

function CareForm({ changes }: { readonly changes?: Partial<ShippingAddressForm> }) {
  useRegion('TH')
  const [form, setForm] = useState({ ...emptyShippingAddressForm, ...changes })
  const places = usePlaces()
  const change = (some: Partial<ShippingAddressForm> | null) => setForm((now) => ({ ...now, ...some }))
  const language = currentLanguage()
  return (
    <FormPage title={i18next.t('shippingForm.address')}>
      <ShippingAddressFormWidget
        input={form}
        addressData={places}
        onAddressChanged={(text) => change({ address: AddressInput.dirty(text) })}
        onPhoneNumberChanged={(text) => change({ phone: PhoneInput.dirty(text) })}
        onProvinceChanged={(province) => change(chooseProvince(form, province, language))}
        onDistrictChanged={(district) => change(chooseDistrict(form, district, language))}
        onSubDistrictChanged={(place) => change(chooseSubDistrict(place, language, places))}
      />
    </FormPage>
  )
}

const usePlaces = () => useLoaded<ShippingAddressData>(() => new ShippingAddressRepository().getShippingAddress())

/** What the fields let in depends on where the user is served from. */
function useRegion(key: string): void {
  useState(() => userRepository.setRegion({ key, currency: null, countryCodes: [] }))
}

function useLoaded<Data>(load: () => Promise<{ readonly data: Data | null }>): Data | null {
  const [data, setData] = useState<Data | null>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: once is enough
  useEffect(() => void load().then((reply) => setData(reply.data)), [])
  return data
}
