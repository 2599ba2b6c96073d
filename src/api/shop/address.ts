import { bool, type Infer, int, model, num, required, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** How an order reaches the buyer. */
export type ShippingAddressType = 'delivery' | 'inStorePickup'

/**
 * A saved delivery address. Outside Thailand the sub-district holds the second line, the district the city and
 * the province the state.
 */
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
  /** Such as "TH". */
  country: text,
  countryName: text,
  isDefault: bool,
  addressType: text,
})
export type MarketplaceAddressData = Infer<typeof marketplaceAddressData>

export const isPickup = ({ addressType }: Pick<MarketplaceAddressData, 'addressType'>): boolean =>
  addressType === 'user-in-store-pickup'

/** The address in one line, without what it lacks. */
export function fullAddress(saved: MarketplaceAddressData): string {
  const { address, subDistrict, district, province, zipCode, countryName } = saved
  const provinceAndZipCode = [province, zipCode].filter(Boolean).join(' ')
  return [address, subDistrict, district, provinceAndZipCode, countryName].filter(Boolean).join(', ')
}

export const newAddress = model({ id: required(int) })
export type NewAddress = Infer<typeof newAddress>

/** A branch at which buyers collect their orders. */
export const pickupAddress = model({
  pickupAddressId: int,
  addressName: localized,
  address: localized,
  phoneNumber: text,
  openingHours: localized,
  /** The branch on a map. */
  mapURL: text,
  mapLabelButton: localized,
  ...eachIfReadable({
    /** Position on the map. */
    GC: model({ lat: num, lng: num }),
    /** Such as "TH". */
    country: text,
  }),
})
export type PickupAddress = Infer<typeof pickupAddress>

/** Who collects an order, and where. The shop keeps it like an address, under an id. */
export const createPickupAddress = model({
  id: int,
  address: text,
  email: text,
  fullName: text,
  phoneNumber: text,
  ...eachIfReadable({
    profileId: int,
    /** Only set for guests. */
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

/** Whom the branch asks for. */
export interface PickupContact {
  readonly fullName: string
  readonly email: string
  readonly phoneNumber: string
}
