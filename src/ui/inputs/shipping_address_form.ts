import type { CareShippingAddress } from '../../api/care/shipping'
import type { ShippingAddressData } from '../../api/locations/thai_addresses'
import { type FormStatus, type Input, statusOf } from './input'
import { AddressInput, DistrictInput, PhoneInput, ProvinceInput, SubDistrictInput, ZipcodeInput } from './inputs'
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

/** An address from elsewhere in the fields of the form, word for word. */
export function addressForm(saved: CareShippingAddress): ShippingAddressForm {
  return {
    ...emptyShippingAddressForm,
    address: AddressInput.dirty(saved.address ?? ''),
    province: ProvinceInput.dirty(saved.province ?? ''),
    district: DistrictInput.dirty(saved.district ?? ''),
    subDistrict: SubDistrictInput.dirty(saved.subDistrict ?? ''),
    zipcode: ZipcodeInput.dirty(saved.zipCode ?? ''),
    phone: PhoneInput.dirty(saved.phone ?? ''),
  }
}

/** The same to be edited: what is not found among the places has to be chosen anew. */
export function findAddress(
  saved: CareShippingAddress,
  places: ShippingAddressData,
  language: string,
): ShippingAddressForm {
  return { ...addressForm(saved), ...findPlace(saved, places, language) }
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
