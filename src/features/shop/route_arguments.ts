import type { CreateTokenResponse } from '../../api/payments/omise_repository'
import type { ShippingAddressType } from '../../api/shop/address'
import type { CouponReference } from '../../api/shop/marketplace_coupon_repository'
import type { OrderData } from '../../api/shop/order'
import type { PaymentOptionData, PaymentOptionType } from '../../api/shop/payment'

export interface MarketplaceProductPageArguments {
  readonly productId?: number | null
  readonly productKey?: string | null
}

export interface MarketplaceProductPageResult {
  /** True if the user has tapped "Add to cart", even if the request has failed. */
  readonly isAddedToCart: boolean
}

export interface MarketplaceCheckoutPageArguments {
  readonly fromDeepLink?: boolean
  /** Products from the link that opened the checkout. They are already in the cart. */
  readonly products?: readonly { readonly productId: number; readonly quantity: number }[]
}

export interface MarketplaceCouponPageArguments extends CouponReference {
  readonly hideBottomAction?: boolean
}

/** `mpcId` is required, so that the page uses up the right coupon if the member has two with the same code. */
export type MarketplaceCouponApplyPageArguments = Required<CouponReference>

export interface MarketplaceDiscountCodePageArguments {
  /** Code of the coupon that is applied to the cart. */
  readonly discountCode?: string | null
}

export interface MarketplaceDiscountCodePageResult {
  /** ID of the selected coupon. Null removes the coupon from the cart. */
  readonly memberProfileCouponId: number | null
}

/** The delivery address or the pickup branch. */
export interface ShippingAddressModel {
  readonly id?: number | null
  readonly fullName?: string | null
  readonly phoneNumber?: string | null
  readonly address?: string | null
  readonly country?: string | null
  readonly countryName?: string | null
  readonly type?: ShippingAddressType
  readonly email?: string | null
}

export interface MarketplaceAddressSelectionPageArguments {
  readonly selectedShippingAddressId?: number | null
  readonly shippingAddress?: ShippingAddressModel
  /**
   * If true, the shop keeps its region even if the customer selects an address in another country. If false, the page
   * warns the customer that the region will change.
   */
  readonly keepsRegion?: boolean
}

export interface MarketplaceAddressSelectionPageResult {
  readonly address: string
  readonly fullName: string
  readonly phoneNumber: string
  readonly country: string
  readonly id: number
  /** Defaults to "delivery". */
  readonly shippingType?: ShippingAddressType
  readonly email?: string | null
}

export interface MarketplacePaymentCreditCardPageResult {
  readonly cardToken: CreateTokenResponse
}

export interface MarketplacePaymentInstallmentPageArguments {
  readonly installmentOption: PaymentOptionData
  /** Total amount to pay in installments. */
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
