import type { FormStatus, Input } from './input'
import { AddressInput, PhoneInput } from './inputs'
import { noPlace, type ThaiPlace } from './thai_place'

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

/** The address in one line. */
export function shippingAddressText(form: ShippingAddressForm): string {
  const { address, province, district, subDistrict, zipcode } = form
  return [address, province, district, subDistrict, zipcode].map(({ value }) => value ?? '').join(' ')
}
