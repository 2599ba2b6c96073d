import type { ShippingAddressData } from '../../../api/locations/thai_addresses'
import type { MarketplaceAddressData } from '../../../api/shop/address'
import { statusOf } from '../../../ui/inputs/input'
import {
  AddressInput,
  AddressLineInput,
  CityInput,
  Email,
  Fullname,
  PhoneInput,
  PostalInput,
  StateInput,
} from '../../../ui/inputs/inputs'
import {
  emptyShippingAddressFullForm,
  hasStates,
  isThailand,
  type ShippingAddressFullForm,
} from '../../../ui/inputs/shipping_address_full_form'
import { findPlace } from '../../../ui/inputs/thai_place'

/** A saved address in the fields of the form. The names of Thai places change to the language of the app. */
export function formOf(
  saved: MarketplaceAddressData,
  places: ShippingAddressData,
  language: string,
): ShippingAddressFullForm {
  const form = {
    ...emptyShippingAddressFullForm(saved.country?.toUpperCase() ?? 'TH'),
    fullname: Fullname.dirty(saved.fullName),
    email: Email.dirty(saved.email),
    phone: PhoneInput.dirty(saved.phoneNumber),
    address: AddressInput.dirty(saved.address),
  }
  if (isThailand(form)) return { ...form, ...findPlace(saved, places, language) }
  return {
    ...form,
    addressLine1: AddressLineInput.dirty(saved.address),
    addressLine2: AddressLineInput.dirty(saved.subDistrict),
    city: CityInput.dirty(saved.district),
    state: StateInput.dirty(saved.province),
    postalCode: PostalInput.dirty(saved.zipCode),
  }
}

/** What the shop keeps of the form. */
export function addressOf(form: ShippingAddressFullForm, isDefault: boolean): MarketplaceAddressData {
  const [address, subDistrict, district, province, zipCode] = isThailand(form)
    ? [form.address, form.subDistrict, form.district, form.province, form.zipcode]
    : [form.addressLine1, form.addressLine2, form.city, form.state, form.postalCode]
  return {
    id: null,
    address: address.value ?? '',
    subDistrict: subDistrict.value ?? '',
    district: district.value ?? '',
    province: province.value ?? '',
    zipCode: zipCode.value ?? '',
    email: form.email.value ?? '',
    fullName: form.fullname.value ?? '',
    phoneNumber: form.phone.value ?? '',
    country: form.country,
    countryName: null,
    isDefault,
    addressType: null,
  }
}

const parts = [
  'fullName',
  'email',
  'phoneNumber',
  'address',
  'subDistrict',
  'district',
  'province',
  'zipCode',
  'country',
] as const

/** Whether both name the same person and place. */
export const isSameAddress = (one: MarketplaceAddressData, other: MarketplaceAddressData): boolean =>
  parts.every((part) => (one[part] ?? '') === (other[part] ?? ''))

const person = ['fullname', 'email', 'phone'] as const
const inThailand = [...person, 'address', 'province', 'district', 'subDistrict', 'zipcode'] as const
const withoutStates = [...person, 'addressLine1', 'city'] as const
const abroad = [...withoutStates, 'state', 'postalCode'] as const

/** The fields that an address in this country can't do without. */
function requiredIn(form: ShippingAddressFullForm) {
  if (isThailand(form)) return inThailand
  return hasStates(form) ? abroad : withoutStates
}

export const validateForm = (form: ShippingAddressFullForm) => statusOf(...requiredIn(form).map((name) => form[name]))

/** Treats the required fields as touched, so that each of them shows its error. */
export function checkForm(form: ShippingAddressFullForm): ShippingAddressFullForm {
  const touched = requiredIn(form).map((name) => [name, { ...form[name], isPure: false }])
  const checked: ShippingAddressFullForm = { ...form, ...Object.fromEntries(touched) }
  return { ...checked, status: validateForm(checked) }
}
