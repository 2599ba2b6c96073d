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

/** A delivery address in any country. Either the Thai fields count or those for elsewhere, as the country says. */
export interface ShippingAddressFullForm extends ThaiPlace, PlaceAbroad {
  readonly fullname: Input<string | null>
  readonly email: Input<string | null>
  readonly phone: Input<string | null>
  /** House, building, floor and street in Thailand. */
  readonly address: Input<string | null>
  /** Such as "TH". For a new address it can be the region of the user, "EU" or "INTER". */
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
 * The country of a form that opens. A new address begins with the region of the user, which is not always a country.
 */
export function countryToStart({ country, address }: ShippingAddressFullForm): string {
  if (!address.isPure) return country
  return { INTER: 'BD', EU: 'DE' }[country] ?? country
}

export const isThailand = ({ country }: ShippingAddressFullForm): boolean => country === 'TH'

/** Hong Kong and Macau have neither states nor postal codes. */
export const hasStates = ({ country }: ShippingAddressFullForm): boolean => country !== 'HK' && country !== 'MO'

/** The address in one line, without the parts that are missing. */
export function fullAddress(form: ShippingAddressFullForm): string {
  const parts = isThailand(form)
    ? [form.address, form.subDistrict, form.district, form.province, form.zipcode]
    : [form.addressLine1, form.addressLine2, form.city, form.state, form.postalCode]
  return parts
    .map(({ value }) => value)
    .filter(Boolean)
    .join(', ')
}

/** A phone number and the parts of a Thai address mean nothing in the next country; from abroad all stays. */
export function changeCountry(form: ShippingAddressFullForm, country: string): ShippingAddressFullForm {
  if (!isThailand(form) || country === form.country) return { ...form, country }
  const { fullname, email, address } = form
  return { ...emptyShippingAddressFullForm(country), fullname, email, address }
}
