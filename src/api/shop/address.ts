import { bool, type Infer, int, model, num, required, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

export type ShippingAddressType = 'delivery' | 'inStorePickup'

/** Outside Thailand, `subDistrict` is the second address line, `district` the city, and `province` the state. */
export const marketplaceAddressData = model({
  id: int,
  address: text,
  subDistrict: text,
  district: text,
  province: text,
  zipCode: text,
  email: text,
  fullName: text,
  phoneNumber: text,
  country: text,
  countryName: text,
  isDefault: bool,
  addressType: text,
})
export type MarketplaceAddressData = Infer<typeof marketplaceAddressData>

export const isPickup = ({ addressType }: Pick<MarketplaceAddressData, 'addressType'>): boolean =>
  addressType === 'user-in-store-pickup'

export function fullAddress(saved: MarketplaceAddressData): string {
  const { address, subDistrict, district, province, zipCode, countryName } = saved
  const provinceAndZipCode = [province, zipCode].filter(Boolean).join(' ')
  return [address, subDistrict, district, provinceAndZipCode, countryName].filter(Boolean).join(', ')
}

export const newAddress = model({ id: required(int) })
export type NewAddress = Infer<typeof newAddress>

/** A branch where customers can pick up their orders. */
export const pickupAddress = model({
  pickupAddressId: int,
  addressName: localized,
  address: localized,
  phoneNumber: text,
  openingHours: localized,
  mapURL: text,
  mapLabelButton: localized,
  ...eachIfReadable({
    GC: model({ lat: num, lng: num }),
    country: text,
  }),
})
export type PickupAddress = Infer<typeof pickupAddress>

/** The customer's contact data and the address of the branch. */
export const createPickupAddress = model({
  id: int,
  address: text,
  email: text,
  fullName: text,
  phoneNumber: text,
  ...eachIfReadable({
    profileId: int,
    guestToken: text,
    subDistrict: text,
    district: text,
    province: text,
    zipCode: text,
    isDefault: bool,
    addressType: text,
  }),
})
export type CreatePickupAddress = Infer<typeof createPickupAddress>

export interface PickupContact {
  readonly fullName: string
  readonly email: string
  readonly phoneNumber: string
}
