import type { CareShippingAddress } from '../../api/care/shipping'
import type { ShippingAddressData } from '../../api/locations/thai_addresses'
import { type FormStatus, type Input, statusOf } from './input'
import { AddressInput, PhoneInput } from './inputs'
import { findPlace, noPlace, type ThaiPlace } from './thai_place'

/** A delivery address in Thailand, as Care asks for it. */
export interface ShippingAddressForm extends ThaiPlace {
  readonly address: Input<string | null>
  readonly phone: Input<string | null>
  readonly status: FormStatus
}

export const emptyShippingAddressForm: ShippingAddressForm = {
  ...noPlace,
  address: AddressInput.pure,
  phone: PhoneInput.pure,
  status: 'pure',
}

/** A saved address in the fields of the form. */
export function findAddress(
  saved: CareShippingAddress,
  places: ShippingAddressData,
  language: string,
): ShippingAddressForm {
  return {
    ...findPlace(saved, places, language),
    address: AddressInput.dirty(saved.address ?? ''),
    phone: PhoneInput.dirty(saved.phone ?? ''),
    status: 'pure',
  }
}

/** For whoever wants to go on: from now on the fields say what is wrong, also those that nobody has touched. */
export function checkAddress(form: ShippingAddressForm): ShippingAddressForm {
  const { address, province, district, subDistrict, zipcode, phone } = form
  const isValid = statusOf(address, province, district, subDistrict, zipcode, phone) === 'valid'
  return { ...form, status: isValid ? 'valid' : 'invalid' }
}

/** What Care keeps of the form. */
export function addressOfForm(form: ShippingAddressForm): CareShippingAddress {
  const { address, subDistrict, district, province, zipcode, phone } = form
  return {
    address: address.value,
    subDistrict: subDistrict.value,
    district: district.value,
    province: province.value,
    zipCode: zipcode.value,
    phone: phone.value,
  }
}

/** The address in one line. */
export function shippingAddressText(form: ShippingAddressForm): string {
  const { address, province, district, subDistrict, zipcode } = form
  return [address, province, district, subDistrict, zipcode].map(({ value }) => value ?? '').join(' ')
}
