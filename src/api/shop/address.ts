import { bool, type Infer, int, model, text } from '../fields'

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
