import { userRepository } from '../../../session/user_repository'
import type { MarketplaceCheckoutState } from './marketplace_checkout_bloc'

export type CheckoutStep = 'addShippingAddress' | 'changeShippingAddress' | 'choosePayment' | 'placeOrder'

export function nextStep(state: MarketplaceCheckoutState): CheckoutStep {
  if (state.status !== 'success') return 'choosePayment'
  if (state.shippingAddress.id == null) return 'addShippingAddress'
  if (!isCountryServed(state)) return 'changeShippingAddress'
  return state.paymentInfo ? 'placeOrder' : 'choosePayment'
}

/** True while the price may change. */
export const isPricing = (state: MarketplaceCheckoutState): boolean =>
  [state.status, state.addShippingAddressStatus, state.calculateCoinDiscountStatus].includes('inProgress')

export const isInProgress = (state: MarketplaceCheckoutState): boolean =>
  isPricing(state) || [state.addPaymentMethodStatus, state.placeOrderStatus].includes('inProgress')

/** True if the address is in the user's region. The shop does not deliver to other regions. */
const isCountryServed = ({ cartData, shippingAddress: { country } }: MarketplaceCheckoutState): boolean =>
  cartData?.locationKey == null || !country || userRepository.isCountryMatch(country)

const MAX_BAHT_PER_ORDER = 150_000

export const isTooExpensive = ({ cartData }: MarketplaceCheckoutState): boolean =>
  cartData?.locationKey === 'TH' && (cartData.totalAmount ?? 0) > MAX_BAHT_PER_ORDER
