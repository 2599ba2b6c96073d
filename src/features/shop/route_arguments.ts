import type { CreateTokenResponse } from '../../api/payments/omise_repository'
import type { ShippingAddressType } from '../../api/shop/address'
import type { CouponName } from '../../api/shop/marketplace_coupon_repository'
import type { OrderData } from '../../api/shop/order'
import type { PaymentOptionData, PaymentOptionType } from '../../api/shop/payment'

/** One of the two names the product. */
export interface MarketplaceProductPageArguments {
  readonly productId?: number | null
  readonly productKey?: string | null
}

export interface MarketplaceProductPageResult {
  /** True once the user has tried to add it to the cart, even if that failed. */
  readonly isAddedToCart: boolean
}

/** What a link has added to the cart. Ignored: the checkout loads the whole cart. */
export interface MarketplaceCheckoutPageArguments {
  readonly fromDeepLink?: boolean
  readonly products?: readonly { readonly productId: number; readonly quantity: number }[]
}

export interface MarketplaceCouponPageArguments extends CouponName {
  readonly hideBottomAction?: boolean
}

export type MarketplaceCouponApplyPageArguments = CouponName

export interface MarketplaceDiscountCodePageArguments {
  /** The code that the cart carries now. */
  readonly discountCode?: string | null
}

export interface MarketplaceDiscountCodePageResult {
  /** Null takes the coupon off the cart. */
  readonly memberProfileCouponId: number | null
}

/** Where the checkout sends the order. Without an id, nothing has been chosen. */
export interface ShippingAddressModel {
  readonly id?: number | null
  readonly fullName?: string | null
  readonly phoneNumber?: string | null
  /** On one line. */
  readonly address?: string | null
  readonly country?: string | null
  readonly countryName?: string | null
  readonly type?: ShippingAddressType
  readonly email?: string | null
}

export interface MarketplaceAddressSelectionPageArguments {
  readonly selectedShippingAddressId?: number | null
  readonly shippingAddress?: ShippingAddressModel
  /** An address abroad does not change the region of the shop, so nobody has to be asked. */
  readonly keepsRegion?: boolean
}

/** In its place, "noAddress" says that the address in use was deleted, and that there is no other. */
export interface MarketplaceAddressSelectionPageResult {
  readonly address: string
  readonly fullName: string
  readonly phoneNumber: string
  readonly country: string
  readonly id: number
  /** A delivery address without it. */
  readonly shippingType?: ShippingAddressType
  readonly email?: string | null
}

export interface MarketplacePaymentCreditCardPageResult {
  readonly cardToken: CreateTokenResponse
}

export interface MarketplacePaymentInstallmentPageArguments {
  readonly installmentOption: PaymentOptionData
  /** What the months are to share. */
  readonly installmentPrice: number
}

export interface MarketplacePaymentInstallmentPageResult {
  readonly selectedSourceType: string
  readonly selectedInstallmentTermsLength: number
}

export interface MarketplaceInstallmentWebviewPageArguments {
  readonly orderHash: string
  readonly authorizeUri: string
  readonly method: PaymentOptionType
}

export interface MarketplacePaymentProcessingPageArguments {
  readonly orderHash: string
}

export interface MarketplacePaymentCompletePageArguments {
  readonly orderData: OrderData
}

export interface MarketplacePaymentFailedPageArguments {
  readonly orderData?: OrderData | null
}
