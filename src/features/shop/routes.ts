import { convertArguments, routeTable } from '../../ui/navigation/routes'
import type { MarketplaceBloc } from './home/marketplace_bloc'
import type {
  MarketplaceAddressSelectionPageArguments,
  MarketplaceAddressSelectionPageResult,
  MarketplaceCheckoutPageArguments,
  MarketplaceCouponApplyPageArguments,
  MarketplaceCouponPageArguments,
  MarketplaceDiscountCodePageArguments,
  MarketplaceDiscountCodePageResult,
  MarketplaceInstallmentWebviewPageArguments,
  MarketplacePaymentCompletePageArguments,
  MarketplacePaymentCreditCardPageResult,
  MarketplacePaymentFailedPageArguments,
  MarketplacePaymentInstallmentPageArguments,
  MarketplacePaymentInstallmentPageResult,
  MarketplacePaymentProcessingPageArguments,
  MarketplaceProductPageArguments,
  MarketplaceProductPageResult,
} from './route_arguments'
import { shopTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/categories-page': { readonly shop?: MarketplaceBloc }
    '/marketplace/product': MarketplaceProductPageArguments
    '/marketplace/cart': { readonly fromDeepLink?: boolean }
    '/marketplace/coupon-page': MarketplaceCouponPageArguments
    '/marketplace/coupon-apply': MarketplaceCouponApplyPageArguments
    '/marketplace/my-coupons': object
    '/marketplace/checkout': MarketplaceCheckoutPageArguments
    '/marketplace/checkout/discount-code': MarketplaceDiscountCodePageArguments
    '/marketplace/address-selection': MarketplaceAddressSelectionPageArguments
    '/marketplace/payment-method/credit-card': object
    '/marketplace/payment-method/installment': MarketplacePaymentInstallmentPageArguments
    '/marketplace-installment-webview': MarketplaceInstallmentWebviewPageArguments
    '/marketplace-payment-processing': MarketplacePaymentProcessingPageArguments
    '/marketplace/payment-complete': MarketplacePaymentCompletePageArguments
    '/marketplace/payment-failed': MarketplacePaymentFailedPageArguments
    '/marketplace/payment_history': object
    '/terms_and_conditions': object
  }
  interface RouteResults {
    '/marketplace/product': MarketplaceProductPageResult
    '/marketplace/checkout/discount-code': MarketplaceDiscountCodePageResult
    '/marketplace/address-selection': MarketplaceAddressSelectionPageResult | 'noAddress'
    '/marketplace/payment-method/credit-card': MarketplacePaymentCreditCardPageResult
    '/marketplace/payment-method/installment': MarketplacePaymentInstallmentPageResult
  }
}

export const shopRoutes = routeTable(shopTexts, {
  '/categories-page': {
    screenName: 'categories_page',
    screen: () => import('./category/marketplace_categories_page').then((file) => file.MarketplaceCategoriesPage),
  },
  '/marketplace/product': {
    screenName: ({ productId, productKey }) => `marketplace/product_page/${productId ?? productKey ?? null}`,
    screen: () => import('./product/marketplace_product_page').then((file) => file.MarketplaceProductPage),
    fromOutside: { productId: 'int', productKey: 'text' },
    ifArgumentsMissing: 'fails',
  },
  '/marketplace/cart': {
    screenName: 'marketplace/cart_page',
    screen: () => import('./cart/marketplace_cart_page').then((file) => file.MarketplaceCartPage),
    fromOutside: { fromDeepLink: 'bool' },
  },
  '/marketplace/coupon-page': {
    screenName: ({ couponCode }) => `marketplace/coupon_page/${couponCode ?? null}`,
    screen: () => import('./coupon/marketplace_coupon_page').then((file) => file.MarketplaceCouponPage),
    fromOutside: { couponCode: 'text', mpcId: 'int' },
    ifArgumentsMissing: 'fails',
  },
  '/marketplace/coupon-apply': {
    screenName: 'marketplace/coupon_apply_page',
    screen: () => import('./coupon/marketplace_coupon_apply_page').then((file) => file.MarketplaceCouponApplyPage),
    fromOutside: convertArguments(
      { couponCode: 'required text', mpcId: 'int' },
      ({ couponCode, mpcId }: { couponCode: string; mpcId?: number }) => ({ couponCode, mpcId: mpcId ?? null }),
    ),
    ifArgumentsMissing: 'error page',
  },
  '/marketplace/my-coupons': {
    screenName: 'marketplace/my_coupons_page',
    screen: () => import('./my_coupons/marketplace_my_coupons_page').then((file) => file.MarketplaceMyCouponsPage),
  },
  '/marketplace/checkout': {
    screenName: 'marketplace/checkout_page',
    screen: () => import('./checkout/marketplace_checkout_page').then((file) => file.MarketplaceCheckoutPage),
  },
  '/marketplace/checkout/discount-code': {
    screenName: 'marketplace/discount_code_page',
    screen: () =>
      import('./discount_code/marketplace_discount_code_page').then((file) => file.MarketplaceDiscountCodePage),
    fromOutside: { discountCode: 'text' },
    ifArgumentsMissing: 'error page',
  },
  '/marketplace/address-selection': {
    screenName: 'marketplace/address_selection_page',
    screen: () =>
      import('./address_selection/marketplace_address_selection_page').then(
        (file) => file.MarketplaceAddressSelectionPage,
      ),
    fromOutside: 'never',
  },
  '/marketplace/payment-method/credit-card': {
    screenName: 'marketplace/payment_method/credit_card_page',
    screen: () =>
      import('./card_payment/marketplace_payment_credit_card_page').then(
        (file) => file.MarketplacePaymentCreditCardPage,
      ),
  },
  '/marketplace/payment-method/installment': {
    screenName: 'marketplace/payment_method/installment_page',
    screen: () =>
      import('./installments/marketplace_payment_installment_page').then(
        (file) => file.MarketplacePaymentInstallmentPage,
      ),
    fromOutside: 'never',
  },
  '/marketplace-installment-webview': {
    screenName: 'marketplace/payment_method/installment_webview_page',
    screen: () =>
      import('./payment/marketplace_installment_webview_page').then((file) => file.MarketplaceInstallmentWebviewPage),
    fromOutside: 'never',
  },
  '/marketplace-payment-processing': {
    screenName: 'marketplace/processing_page',
    screen: () =>
      import('./payment/marketplace_payment_processing_page').then((file) => file.MarketplacePaymentProcessingPage),
    fromOutside: 'never',
  },
  '/marketplace/payment-complete': {
    screenName: 'marketplace/payment_complete_page',
    screen: () =>
      import('./payment/marketplace_payment_complete_page').then((file) => file.MarketplacePaymentCompletePage),
    fromOutside: 'never',
  },
  '/marketplace/payment-failed': {
    screenName: 'marketplace/payment_failed_page',
    screen: () => import('./payment/marketplace_payment_failed_page').then((file) => file.MarketplacePaymentFailedPage),
    fromOutside: 'never',
  },
  '/marketplace/payment_history': {
    screenName: 'marketplace/payment_history_page',
    screen: () =>
      import('./orders/marketplace_payment_history_page').then((file) => file.MarketplacePaymentHistoryPage),
  },
  '/terms_and_conditions': {
    screenName: 'terms_and_conditions_page',
    screen: () =>
      import('./terms_and_conditions/terms_and_conditions_page').then((file) => file.TermsAndConditionsPage),
  },
})
