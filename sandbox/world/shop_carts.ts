import { localized, textIn } from '../data/localized'
import { banks } from '../data/shop/banks'
import { termsOfShop } from '../data/shop/currencies'
import type { Product } from '../data/shop/product'
import type { SavedAddress } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { coinsOf } from './coins'
import { partOfWorld } from './parts'
import { addressesOf, destinationWith } from './shop_addresses'
import type { Buyer } from './shop_buyers'
import { coinbackOf, priceOf, productRecord, productWith, rounded, stockOf } from './shop_catalogue'
import { type Copy, copiesOf, couponWith, discountOf } from './shop_coupons'

interface Line {
  readonly productId: number
  readonly quantity: number
}

/** With what a cart is paid. */
export interface Payment {
  readonly method: 'CREDIT_CARD' | 'INSTALLMENT'
  readonly creditCardSuffix: string | null
  /** Pays once. After that the card is on file, and needs none. */
  readonly cardToken: string | null
  readonly installmentSourceType: string | null
  readonly installmentTermsLength: number | null
}

/** What a buyer has chosen. Prices are worked out anew each time. */
interface Cart {
  readonly lines: readonly Line[]
  readonly shippingId: number | null
  readonly payment: Payment | null
  /** The coupon that takes something off; one at a time. */
  readonly mpcId: number | null
}

const empty: Cart = { lines: [], shippingId: null, payment: null, mpcId: null }

const carts = partOfWorld(() => ({
  /** By buyer. */
  all: new Map<Buyer['id'], Cart>([[2007, { ...empty, mpcId: 7007 }]]),
}))

export const cartOf = ({ id }: Pick<Buyer, 'id'>): Cart => carts.all.get(id) ?? empty

export function changeCart(buyer: Pick<Buyer, 'id'>, changes: Partial<Cart>): void {
  carts.all.set(buyer.id, { ...cartOf(buyer), ...changes })
}

/** These are all lines from now on. What is there already may stay, even when the shop has run out of it. */
export function fillCart(buyer: Buyer, lines: readonly Line[]): void {
  const before = new Map(cartOf(buyer).lines.map(({ productId, quantity }) => [productId, quantity]))
  for (const { productId, quantity } of lines) {
    const product = productWith(productId)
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

const chosenCopy = (buyer: Buyer) =>
  copiesOf(buyer).find(({ mpcId, completedAt }) => mpcId === cartOf(buyer).mpcId && completedAt === null)

/** What this copy takes off the cart, or why it does not. */
export const discountOnCart = (buyer: Buyer, copy: Copy) => discountOf(copy, productsIn(buyer), buyer)

/** A product as this buyer sees it: the chosen coupon stands at the products for which it is made. */
export function productFor(buyer: Buyer, product: Product) {
  const record = productRecord(product, buyer)
  const copy = chosenCopy(buyer)
  if (!copy || !couponWith(copy.couponId).discount?.only) return record
  const discountDetail = discountOf(copy, [{ product, quantity: 1 }], buyer)
  if (!discountDetail.isValid) return record
  const originalPrice = record.originalPrice ?? Math.ceil(record.price)
  const discountedPrice = rounded(record.price - (discountDetail.discount ?? 0))
  return { ...record, originalPrice, discountedPrice, discountDetail }
}

/** What the cart costs when so many coins are spent. */
export function priceCart(buyer: Buyer, coins: number) {
  const { currency, shippingFee, freeShippingFrom } = termsOfShop[buyer.location]
  const products = productsIn(buyer)
  const { shippingId, payment } = cartOf(buyer)
  const sumOf = (worth: (product: Product) => number) =>
    rounded(products.reduce((sum, { product, quantity }) => sum + worth(product) * quantity, 0))
  const subtotal = sumOf((product) => priceOf(product, buyer).price)
  const copy = chosenCopy(buyer)
  const discountDetail = copy ? discountOf(copy, products, buyer) : null
  const afterCoupon = subtotal - (discountDetail?.discount ?? 0)
  const coinDiscountDetail = coinsFor(buyer, afterCoupon, coins)
  const shippingAddress = destinationWith(buyer, shippingId) ?? addressesOf(buyer).find(({ isDefault }) => isDefault)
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
    totalAmount: rounded(afterCoupon - (coinDiscountDetail?.discountAmount ?? 0) + fee),
    coinbackValue: buyer.memberId === null ? 0 : sumOf(coinbackOf),
    currency,
    locationKey: buyer.location,
  }
}

export const isPickup = (address: SavedAddress | undefined): boolean => address?.addressType === 'user-in-store-pickup'

/** Coins pay up to half of what the coupon has left. Guests have none. */
function coinsFor({ memberId, location, language }: Buyer, price: number, wanted: number) {
  if (memberId === null) return null
  const { rate } = termsOfShop[location]
  const coinBalance = coinsOf(memberId)
  const mostForCart = Math.floor(price / 2 / rate)
  const upperLimitAmount = Math.max(0, Math.min(coinBalance, mostForCart))
  const coinAmount = Math.min(wanted, upperLimitAmount)
  return {
    isEligible: upperLimitAmount > 0,
    coinAmount,
    discountAmount: rounded(coinAmount * rate),
    coinBalance,
    upperLimitAmount,
    warningMessage: mostForCart < coinBalance ? textIn(language, halfInCoins) : null,
  }
}

const halfInCoins = localized(
  'Coins pay up to half of an order.',
  'ใช้เหรียญได้ไม่เกินครึ่งหนึ่งของยอดสั่งซื้อ',
  '金幣最多可支付訂單金額的一半。',
)

/** As the app gets it: of a card, no more than its last digits. */
export function paymentInfoOf({ cardToken, ...payment }: Payment) {
  const bank = banks.find(({ sourceType }) => sourceType === payment.installmentSourceType)
  return { ...payment, logo: bank?.logo ?? null, cardName: bank?.cardName ?? null }
}
