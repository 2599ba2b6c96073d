import { userRepository } from '../../session/user_repository'
import type { FormStatus, Input } from './input'
import {
  AddressInput,
  AddressLineInput,
  CityInput,
  Email,
  Fullname,
  PhoneInput,
  PostalInput,
  StateInput,
} from './inputs'
import { noPlace, type ThaiPlace } from './thai_place'

/** Addresses in Thailand use the fields of `ThaiPlace`. All other addresses use the fields of `PlaceAbroad`. */
export interface ShippingAddressFullForm extends ThaiPlace, PlaceAbroad {
  readonly fullname: Input<string | null>
  readonly email: Input<string | null>
  readonly phone: Input<string | null>
  /** House, building, floor and street. Only used in Thailand. */
  readonly address: Input<string | null>
  /** Country code such as "TH". Until the countries are loaded, a new form can contain the region "EU" or "INTER". */
  readonly country: string
  readonly status: FormStatus
}

interface PlaceAbroad {
  readonly state: Input<string | null>
  readonly city: Input<string | null>
  readonly addressLine1: Input<string | null>
  readonly addressLine2: Input<string | null>
  readonly postalCode: Input<string | null>
}

const noPlaceAbroad: PlaceAbroad = {
  state: StateInput.pure,
  city: CityInput.pure,
  addressLine1: AddressLineInput.pure,
  addressLine2: AddressLineInput.pure,
  postalCode: PostalInput.pure,
}

export const emptyShippingAddressFullForm = (country: string): ShippingAddressFullForm => ({
  ...noPlace,
  ...noPlaceAbroad,
  fullname: Fullname.pure,
  email: Email.pure,
  phone: PhoneInput.pure,
  address: AddressInput.pure,
  country,
  status: 'pure',
})

/**
 * Returns the country of the form. If a new form contains the region "EU" or "INTER" instead of a country, returns a
 * country in this region: the country of the SIM card if the shop delivers there, otherwise a default.
 */
export function initialCountry(
  { country, address }: ShippingAddressFullForm,
  countryMapping: ReadonlyMap<string, unknown>,
): string {
  const countryInRegion = { INTER: 'BD', EU: 'DE' }[country]
  if (!countryInRegion || !address.isPure) return country
  const { deviceRegion } = userRepository
  // `deviceRegion` can be outside the region. For example, it is "TH" on phones without a SIM card.
  const isInRegion = userRepository.isCountryMatch(deviceRegion)
  return deviceRegion && isInRegion && countryMapping.has(deviceRegion) ? deviceRegion : countryInRegion
}

export const isThailand = ({ country }: ShippingAddressFullForm): boolean => country === 'TH'

/** Addresses in Hong Kong and Macau have no state and no postal code. */
export const hasStates = ({ country }: ShippingAddressFullForm): boolean => country !== 'HK' && country !== 'MO'

/** Omits the country, because the form does not know its name. `fullAddress` in `src/api/` includes it. */
export function fullAddress(form: ShippingAddressFullForm): string {
  const parts = isThailand(form)
    ? [form.address, form.subDistrict, form.district, form.province, form.zipcode]
    : [form.addressLine1, form.addressLine2, form.city, form.state, form.postalCode]
  return parts
    .map(({ value }) => value)
    .filter(Boolean)
    .join(', ')
}

/** Changes the country of the form. If the old country is Thailand, also clears most fields. */
export function changeCountry(form: ShippingAddressFullForm, country: string): ShippingAddressFullForm {
  if (!isThailand(form) || country === form.country) return { ...form, country }
  const { fullname, email, address } = form
  return { ...emptyShippingAddressFullForm(country), fullname, email, address }
}
