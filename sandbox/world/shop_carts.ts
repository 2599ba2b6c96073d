/*
 * Stores a cart for each buyer and computes its prices. A cart holds only IDs, quantities and
 * payment choices; products, coupon, address and amounts are looked up at each call, so a change
 * of stock, sale or coupon shows at once. `priceCart` works in a fixed order: subtotal, coupon,
 * coins, then shipping.
 */
import { localized, textIn } from '../data/localized'
import { banks } from '../data/shop/banks'
import type { Product } from '../data/shop/product'
import { shopTermsByRegion } from '../data/shop/terms'
import type { SavedAddress } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { coinsOf } from './coins'
import { resettableState } from './resettable_state'
import { addressesOf, destinationWith } from './shop_addresses'
import type { Buyer } from './shop_buyers'
import { coinbackOf, priceOf, productRecord, productWith, roundAmount, stockOf } from './shop_catalog'
import { type CouponCopy, copiesOf, couponWith, discountOf } from './shop_coupons'

interface Line {
  readonly productId: number
  readonly quantity: number
}

export interface Payment {
  readonly method: 'CREDIT_CARD' | 'INSTALLMENT'
  readonly creditCardSuffix: string | null
  /** Null for saved cards and installments. */
  readonly cardToken: string | null
  readonly installmentSourceType: string | null
  readonly installmentTermsLength: number | null
}

interface Cart {
  readonly lines: readonly Line[]
  readonly shippingId: number | null
  readonly payment: Payment | null
  /** ID of the selected `CouponCopy`. */
  readonly mpcId: number | null
}

/**
 * Shared by all buyers without a cart, so it must not be modified; `changeCart` copies it.
 */
const emptyCart: Cart = { lines: [], shippingId: null, payment: null, mpcId: null }

const carts = resettableState(() => ({
  /** After a reset, care@velmor.example has selected a coupon, which lowers a price in the shop. */
  byBuyer: new Map<Buyer['id'], Cart>([[2007, { ...emptyCart, mpcId: 7007 }]]),
}))

export const cartOf = ({ id }: Pick<Buyer, 'id'>): Cart => carts.byBuyer.get(id) ?? emptyCart

/**
 * Fields missing from `changes` keep their values, so new lines don't remove the selected coupon
 * or address.
 */
export function changeCart(buyer: Pick<Buyer, 'id'>, changes: Partial<Cart>): void {
  carts.byBuyer.set(buyer.id, { ...cartOf(buyer), ...changes })
}

/**
 * All lines are checked before the cart changes, so a refusal leaves the old cart in place.
 * `lines` replaces the whole list; products not in it are removed.
 */
export function fillCart(buyer: Buyer, lines: readonly Line[]): void {
  const before = new Map(cartOf(buyer).lines.map(({ productId, quantity }) => [productId, quantity]))
  for (const { productId, quantity } of lines) {
    const product = productWith(productId)
    // Only an increase needs stock. If the cart has 3 and 1 is left, 3 or 2 still pass, but 4 is
    // refused.
    if (quantity > (before.get(productId) ?? 0)) checkStock(product, quantity)
  }
  changeCart(buyer, { lines })
}

export function checkStock(product: Product, quantity: number): void {
  const left = stockOf(product)
  const { EN, TH, zh_HK } = product.name
  if (left === 0) {
    throw new RefusedCall('SOLD_OUT', localized(`${EN} is sold out.`, `${TH} หมดแล้ว`, `${zh_HK}已售罄。`))
  }
  if (quantity > left) {
    const reason = localized(
      `Only ${left} of “${EN}” are left.`,
      `“${TH}” เหลือเพียง ${left} ชิ้น`,
      `「${zh_HK}」只剩 ${left} 件。`,
    )
    throw new RefusedCall('NOT_ENOUGH_STOCK', reason)
  }
}

const productsIn = (buyer: Buyer) =>
  cartOf(buyer).lines.map(({ productId, quantity }) => ({ product: productWith(productId), quantity }))

/**
 * The cart can still hold the ID of a completed coupon; the check of `completedAt` keeps it from
 * counting again.
 */
const selectedCopy = (buyer: Buyer) =>
  copiesOf(buyer).find(({ mpcId, completedAt }) => mpcId === cartOf(buyer).mpcId && completedAt === null)

export const discountOnCart = (buyer: Buyer, copy: CouponCopy) => discountOf(copy, productsIn(buyer), buyer)

/** Returns a product in the format of the API, with a discount if the buyer has selected a coupon for this product. */
export function productFor(buyer: Buyer, product: Product) {
  const record = productRecord(product, buyer)
  const copy = selectedCopy(buyer)
  // A coupon without `onlyFor` isn't tied to certain products, so the record stays as it is and
  // the discount shows in `priceCart`.
  if (!copy || !couponWith(copy.couponId).discount?.onlyFor) return record
  const discountDetail = discountOf(copy, [{ product, quantity: 1 }], buyer)
  if (!discountDetail.isValid) return record
  // Keeps an original price that the record already has; otherwise the current price is rounded
  // up, for example 249.5 to 250.
  const originalPrice = record.originalPrice ?? Math.ceil(record.price)
  const discountedPrice = roundAmount(record.price - (discountDetail.discount ?? 0))
  return { ...record, originalPrice, discountedPrice, discountDetail }
}

/** `coins` is the number of coins that the buyer wants to spend. */
export function priceCart(buyer: Buyer, coins: number) {
  const { currency, shippingFee, freeShippingFrom } = shopTermsByRegion[buyer.location]
  const products = productsIn(buyer)
  const { shippingId, payment } = cartOf(buyer)
  // Rounds once, after adding, which removes errors such as 0.1 + 0.2 = 0.30000000000000004.
  const sumOf = (valueOfOne: (product: Product) => number) =>
    roundAmount(products.reduce((sum, { product, quantity }) => sum + valueOfOne(product) * quantity, 0))
  const subtotal = sumOf((product) => priceOf(product, buyer).price)
  const copy = selectedCopy(buyer)
  const discountDetail = copy ? discountOf(copy, products, buyer) : null
  const afterCoupon = subtotal - (discountDetail?.discount ?? 0)
  const coinDiscountDetail = coinDiscountFor(buyer, afterCoupon, coins)
  // The chosen destination wins over the default address. Pickups are used only if chosen, because
  // the fallback searches saved addresses alone.
  const shippingAddress = destinationWith(buyer, shippingId) ?? addressesOf(buyer).find(({ isDefault }) => isDefault)
  // The limit is compared with the subtotal before coupon and coins, so a discount doesn't cost
  // the buyer free shipping.
  const isFree = isPickup(shippingAddress) || subtotal === 0 || subtotal >= freeShippingFrom
  const fee = isFree ? 0 : shippingFee
  return {
    products,
    shippingAddress: shippingAddress ?? null,
    paymentInfo: payment && paymentInfoOf(payment),
    discountDetail,
    coinDiscountDetail,
    subtotal,
    shippingFee: fee,
    totalAmount: roundAmount(afterCoupon - (coinDiscountDetail?.discountAmount ?? 0) + fee),
    coinbackValue: buyer.memberId === null ? 0 : sumOf(coinbackOf),
    currency,
    locationKey: buyer.location,
  }
}

export const isPickup = (address: SavedAddress | undefined): boolean => address?.addressType === 'user-in-store-pickup'

/**
 * `price` is the amount after the coupon and without shipping. The result is null for guests,
 * whose `memberId` is null.
 */
function coinDiscountFor({ memberId, location, language }: Buyer, price: number, requestedCoins: number) {
  if (memberId === null) return null
  const { rate } = shopTermsByRegion[location]
  const coinBalance = coinsOf(memberId)
  // Half of the price, converted to coins and rounded down: 101 at a rate of 0.25 gives 50.5 /
  // 0.25 = 202 coins.
  const cartLimit = Math.floor(price / 2 / rate)
  const upperLimitAmount = Math.max(0, Math.min(coinBalance, cartLimit))
  // With a balance of 300 and a cart limit of 202, a request for 250 is cut to 202 without an
  // error.
  const coinAmount = Math.min(requestedCoins, upperLimitAmount)
  return {
    isEligible: coinAmount > 0,
    coinAmount,
    discountAmount: roundAmount(coinAmount * rate),
    coinBalance,
    upperLimitAmount,
    warningMessage: cartLimit < coinBalance ? textIn(language, coinLimitWarning) : null,
  }
}

const coinLimitWarning = localized(
  'Coins pay up to half of an order.',
  'ใช้เหรียญได้ไม่เกินครึ่งหนึ่งของยอดสั่งซื้อ',
  '金幣最多可支付訂單金額的一半。',
)

/**
 * Drops `cardToken`, so it doesn't get into the priced cart. Without a matching bank, logo and
 * card name are null.
 */
export function paymentInfoOf({ cardToken, ...payment }: Payment) {
  const bank = banks.find(({ sourceType }) => sourceType === payment.installmentSourceType)
  return { ...payment, logo: bank?.logo ?? null, cardName: bank?.cardName ?? null }
}
