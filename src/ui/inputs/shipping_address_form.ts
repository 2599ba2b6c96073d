import type { CareShippingAddress } from '../../api/care/shipping'
import { type FormStatus, type Input, statusOf } from './input'
import { AddressInput, PhoneInput } from './inputs'
import { noPlace, placeWithoutIds, type ThaiPlace } from './thai_place'

/** Care only delivers to addresses in Thailand. */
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

/** Fills the form with a saved address. Doesn't check whether the province and the district exist. */
export function addressForm(saved: CareShippingAddress): ShippingAddressForm {
  return {
    ...emptyShippingAddressForm,
    ...placeWithoutIds(saved),
    address: AddressInput.dirty(saved.address ?? ''),
    phone: PhoneInput.dirty(saved.phone ?? ''),
  }
}

/** Validates the form, so that all fields show their errors. */
export function validateAddressForm(form: ShippingAddressForm): ShippingAddressForm {
  const { address, province, district, subDistrict, zipcode, phone } = form
  const isValid = statusOf(address, province, district, subDistrict, zipcode, phone) === 'valid'
  return { ...form, status: isValid ? 'valid' : 'invalid' }
}

export function addressFromForm(form: ShippingAddressForm): CareShippingAddress {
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
