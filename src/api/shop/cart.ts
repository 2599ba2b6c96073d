import { DEFAULT_CURRENCY } from '../../core/money'
import type { AnalyticsEventMarketplaceInput, AnalyticsItem } from '../../telemetry/analytics_repository'
import { bool, type Infer, int, listOf, model, num, text } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { marketplaceAddressData } from './address'
import { cartDiscountDetail } from './discount'
import { paymentInfoData } from './payment'
import { productData } from './product'

const cartItem = model({ product: productData, quantity: int })
export type CartItem = Infer<typeof cartItem>

export const coinDiscountDetail = model({
  isEligible: bool,
  /** Discount in money, not in coins. */
  discountAmount: num,
  coinBalance: num,
  /** Maximum number of coins that the member can spend. */
  upperLimitAmount: num,
  ...eachIfReadable({
    coinAmount: num,
    warningMessage: text,
  }),
})

export const cartData = model({
  products: listOf(cartItem),
  shippingAddress: marketplaceAddressData,
  paymentInfo: paymentInfoData,
  discountDetail: cartDiscountDetail,
  coinDiscountDetail,
  totalAmount: num,
  subtotal: num,
  shippingFee: num,
  /** Coins that the customer earns with the order. */
  coinbackValue: num,
  currency: text,
  /** Region that determines the prices, such as "TH". */
  locationKey: text,
})
export type CartData = Infer<typeof cartData>

export const updateCartData = model({
  totalAmount: num,
  /** Number of different products in the cart. */
  items: int,
  discountDetail: cartDiscountDetail,
  ...eachIfReadable({ subtotal: num, cartDetail: listOf(cartItem) }),
})
export type UpdateCartData = Infer<typeof updateCartData>

export const cartTotalItemData = model({ items: int })
export type CartTotalItemData = Infer<typeof cartTotalItemData>

/** The products and quantities, to compare two carts. The server can return them in any order. */
export const linesOf = (products: readonly CartItem[]): readonly string[] =>
  products.map(({ product, quantity }) => `${product?.id}: ${quantity}`).sort()

export function toAnalyticsItem({ product, quantity }: CartItem): AnalyticsItem {
  return {
    item_id: product?.key ?? '',
    item_name: product?.name ?? '',
    price: product?.price ?? 0,
    quantity: quantity ?? 0,
  }
}

export function toAnalyticsEvent(line: CartItem): AnalyticsEventMarketplaceInput {
  const item = toAnalyticsItem(line)
  return { value: item.price * item.quantity, currency: line.product?.currency ?? DEFAULT_CURRENCY, items: [item] }
}
