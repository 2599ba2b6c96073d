import { type Infer, model, text } from '../fields'

/** Where the supplements go; always within Thailand. */
export const careShippingAddress = model({
  address: text,
  subDistrict: text,
  district: text,
  province: text,
  zipCode: text,
  phone: text,
})
export type CareShippingAddress = Infer<typeof careShippingAddress>

/** The address in one line. */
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

/** Who gets the supplements, and where. */
export interface CareRecipient {
  readonly memberId: number
  readonly profileId: number
  readonly shippingAddress: CareShippingAddress
}

export function recipientBody({ memberId, profileId, shippingAddress }: CareRecipient) {
  return { memberId, profileId, ...shippingBody(shippingAddress) }
}
