import { type Infer, model, text } from '../fields'
import { eachIfReadable } from '../readable_fields'

const careShippingFields = {
  address: text,
  subDistrict: text,
  district: text,
  province: text,
  zipCode: text,
  phone: text,
}
const careShippingAddress = model(careShippingFields)
/** Delivery address in Thailand. */
export type CareShippingAddress = Infer<typeof careShippingAddress>

export const addressData = model({ ...careShippingFields, ...eachIfReadable({ country: text }) })
export type AddressData = Infer<typeof addressData>

export function shippingAddressText({
  address,
  province,
  district,
  subDistrict,
  zipCode,
}: CareShippingAddress): string {
  return [address, province, district, subDistrict, zipCode].map((part) => part ?? '').join(' ')
}

export function shippingBody({ zipCode, subDistrict, district, address, phone, province }: CareShippingAddress) {
  return {
    zipCode: zipCode ?? '',
    subDistrict: subDistrict ?? '',
    country: 'thai',
    district: district ?? '',
    address: address ?? '',
    phoneNumber: phone ?? '',
    province: province ?? '',
  }
}

export interface CareRecipient {
  readonly memberId: number
  readonly profileId: number
  readonly shippingAddress: CareShippingAddress
}

export function recipientBody({ memberId, profileId, shippingAddress }: CareRecipient) {
  return { memberId, profileId, ...shippingBody(shippingAddress) }
}
