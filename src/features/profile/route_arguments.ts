import type { MarketplaceAddressData, ShippingAddressType } from '../../api/shop/address'

export interface ShippingAddressPageArguments {
  /** The address to edit; a new one without it. */
  readonly address?: MarketplaceAddressData
  /** The switch for the default address can't be changed. */
  readonly forceSetAsDefault?: boolean
  readonly showCountry?: boolean
  readonly hideShippingType?: boolean
}

/** What the address editor did. */
export interface ShippingAddressPageResult {
  /** On one line. */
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
