import type { TextLocalizationData } from '../../api/localized_text'
import type { ShippingAddressType } from '../../api/shop/address'

/** One of the two names the product. */
export interface MarketplaceProductPageArguments {
  readonly productId?: number | null
  readonly productKey?: string | null
}

export interface MarketplaceCouponPageArguments {
  readonly couponCode?: string | null
  /** The member's own copy of the coupon. */
  readonly mpcId?: number | null
  readonly hideBottomAction?: boolean
}

export interface MarketplaceCouponApplyPageArguments {
  readonly couponCode?: string | null
  readonly mpcId?: number | null
}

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
}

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

export type PaymentOptionType = 'CREDIT_CARD' | 'INSTALLMENT' | 'QR_CODE'

export interface InstallmentBank {
  readonly cardName: TextLocalizationData | null
  readonly logo: string | null
  readonly sourceType: string | null
  /** The numbers of months on offer. */
  readonly installmentTermsLength: readonly number[]
}

export interface PaymentOptionData {
  readonly type: PaymentOptionType | null
  readonly infoMessage: TextLocalizationData | null
  readonly isActive: boolean | null
  readonly installmentBanks: readonly InstallmentBank[]
}

export interface MarketplacePaymentInstallmentPageArguments {
  readonly installmentOption: PaymentOptionData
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

/** The part of an order by which the pages of the purchase know it. */
export interface OrderData {
  readonly orderHash: string | null
}

export interface MarketplacePaymentCompletePageArguments {
  readonly orderData: OrderData
}

export interface MarketplacePaymentFailedPageArguments {
  readonly orderData?: OrderData | null
}
