import type { AnalyticsEventMarketplaceInput, AnalyticsItem } from '../../telemetry/analytics_repository'
import { bool, type Infer, int, listOf, model, num, text } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { marketplaceAddressData } from './address'
import { cartDiscountDetail } from './discount'
import { paymentInfoData } from './payment'
import { productData } from './product'

const cartItem = model({ product: productData, quantity: int })
export type CartItem = Infer<typeof cartItem>

/** The coins of a member, and what they take off a cart or an order. */
export const coinDiscountDetail = model({
  isEligible: bool,
  /** The money that these are worth. */
  discountAmount: num,
  coinBalance: num,
  /** The most that may be spent here. */
  upperLimitAmount: num,
  ...eachIfReadable({
    /** Coins spent on this cart or order. */
    coinAmount: num,
    warningMessage: text,
  }),
})

/** The cart, with the prices and choices that the servers hold. */
export const cartData = model({
  products: listOf(cartItem),
  shippingAddress: marketplaceAddressData,
  paymentInfo: paymentInfoData,
  discountDetail: cartDiscountDetail,
  coinDiscountDetail,
  /** What is to be paid. */
  totalAmount: num,
  subtotal: num,
  shippingFee: num,
  /** The coins that the buyer gets. */
  coinbackValue: num,
  currency: text,
  /** Where the cart is priced for, such as "TH". */
  locationKey: text,
})
export type CartData = Infer<typeof cartData>

/** The cart after a change. */
export const updateCartData = model({
  totalAmount: num,
  /** The number on the cart's button. */
  items: int,
  discountDetail: cartDiscountDetail,
  ...eachIfReadable({ subtotal: num, cartDetail: listOf(cartItem) }),
})
export type UpdateCartData = Infer<typeof updateCartData>

export const cartTotalItemData = model({ items: int })
export type CartTotalItemData = Infer<typeof cartTotalItemData>

export function toAnalyticsItem({ product, quantity }: CartItem): AnalyticsItem {
  return {
    item_id: product?.key ?? '',
    item_name: product?.name ?? '',
    price: product?.price ?? 0,
    quantity: quantity ?? 0,
  }
}

/** For what was put into the cart, or taken out of it. */
export function toAnalyticsEvent(line: CartItem): AnalyticsEventMarketplaceInput {
  const item = toAnalyticsItem(line)
  return { value: item.price * item.quantity, currency: line.product?.currency ?? 'THB', items: [item] }
}
