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
import { placeWithoutIds } from '../../../ui/inputs/thai_place'

/** Fills the form with a saved address. */
export function formOf(saved: MarketplaceAddressData): ShippingAddressFullForm {
  const form = {
    ...emptyShippingAddressFullForm(saved.country?.toUpperCase() ?? 'TH'),
    fullname: Fullname.dirty(saved.fullName),
    email: Email.dirty(saved.email),
    phone: PhoneInput.dirty(saved.phoneNumber),
    address: AddressInput.dirty(saved.address),
  }
  if (isThailand(form)) return { ...form, ...placeWithoutIds(saved) }
  return {
    ...form,
    addressLine1: AddressLineInput.dirty(saved.address),
    addressLine2: AddressLineInput.dirty(saved.subDistrict),
    city: CityInput.dirty(saved.district),
    state: StateInput.dirty(saved.province),
    postalCode: PostalInput.dirty(saved.zipCode),
  }
}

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

const comparedFields = [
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

export const isSameAddress = (address: MarketplaceAddressData, other: MarketplaceAddressData): boolean =>
  comparedFields.every((field) => (address[field] ?? '') === (other[field] ?? ''))

const personFields = ['fullname', 'email', 'phone'] as const
const fieldsInThailand = [...personFields, 'address', 'province', 'district', 'subDistrict', 'zipcode'] as const
const fieldsWithoutStates = [...personFields, 'addressLine1', 'city'] as const
const fieldsAbroad = [...fieldsWithoutStates, 'state', 'postalCode'] as const

function requiredFields(form: ShippingAddressFullForm) {
  if (isThailand(form)) return fieldsInThailand
  return hasStates(form) ? fieldsAbroad : fieldsWithoutStates
}

export const validateForm = (form: ShippingAddressFullForm) =>
  statusOf(...requiredFields(form).map((name) => form[name]))

/** Makes the required fields show their errors. */
export function checkForm(form: ShippingAddressFullForm): ShippingAddressFullForm {
  const changedFields = requiredFields(form).map((name) => [name, { ...form[name], isPure: false }])
  const checked: ShippingAddressFullForm = { ...form, ...Object.fromEntries(changedFields) }
  return { ...checked, status: validateForm(checked) }
}
