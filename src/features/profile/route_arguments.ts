import type { MarketplaceAddressData, ShippingAddressType } from '../../api/shop/address'

export interface ShippingAddressPageArguments {
  /** The address to edit. Without it, the page creates a new one. */
  readonly address?: MarketplaceAddressData
  /** Makes a new address the default address. */
  readonly forceSetAsDefault?: boolean
  readonly showCountry?: boolean
  readonly hideShippingType?: boolean
  /** If false, the page warns that the region of the shop changes with the country. */
  readonly keepsRegion?: boolean
}

export interface ShippingAddressPageResult {
  /** The full address on one line. */
  readonly address: string
  readonly fullName: string
  readonly phoneNumber: string
  readonly country: string
  readonly id: number
  readonly isDefault: boolean
  readonly isDeleted: boolean
  readonly shippingType?: ShippingAddressType
  readonly email?: string | null
}
