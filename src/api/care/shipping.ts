import type { AddressData } from './registration'

/** Where the supplements go; always within Thailand. */
export type CareShippingAddress = Omit<AddressData, 'country'>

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
