import type { CartData } from '../../../api/shop/cart'
import { userRepository } from '../../../session/user_repository'
import type { MarketplaceCheckoutState } from './marketplace_checkout_bloc'

export type CheckoutStep = 'addShippingAddress' | 'changeShippingAddress' | 'choosePayment' | 'placeOrder'

export function nextStep({ cartData, newAddress, paymentInfo }: MarketplaceCheckoutState): CheckoutStep {
  if (cartData && !newAddress) {
    if (cartData.shippingAddress?.id == null) return 'addShippingAddress'
    if (!isCountryServed(cartData)) return 'changeShippingAddress'
  }
  return paymentInfo ? 'placeOrder' : 'choosePayment'
}

/** True while the price may change. */
export const isPricing = (state: MarketplaceCheckoutState): boolean =>
  [state.status, state.addShippingAddressStatus, state.calculateCoinDiscountStatus].includes('inProgress')

export const isInProgress = (state: MarketplaceCheckoutState): boolean =>
  isPricing(state) || [state.addPaymentMethodStatus, state.placeOrderStatus].includes('inProgress')

/** True if the address is in the user's region. The shop does not deliver to other regions. */
export const isCountryServed = ({ locationKey, shippingAddress }: CartData): boolean =>
  locationKey === null || !shippingAddress?.country || userRepository.isCountryMatch(shippingAddress.country)

const MAX_BAHT_PER_ORDER = 150_000

export const isTooExpensive = ({ locationKey, totalAmount }: CartData): boolean =>
  locationKey === 'TH' && (totalAmount ?? 0) > MAX_BAHT_PER_ORDER
