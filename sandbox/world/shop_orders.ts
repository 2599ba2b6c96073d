import { randomInt } from 'node:crypto'
import { type Localized, textIn } from '../data/localized'
import { locationOfCountry } from '../data/locations'
import { banks, leastForInstallments } from '../data/shop/banks'
import { termsOfShop } from '../data/shop/currencies'
import { formerOrders } from '../data/shop/orders'
import { savedAddresses } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { chargeCard } from './card_tokens'
import { moveCoins } from './coins'
import { newId, partOfWorld } from './parts'
import type { Buyer } from './shop_buyers'
import { cartOf, changeCart, checkStock, isPickup, type Payment, priceCart } from './shop_carts'
import { priceOf, productWith, productWithKey, takeFromStock } from './shop_catalogue'
import { copiesOf } from './shop_coupons'

type Priced = ReturnType<typeof priceCart>

export type PaymentStatus = 'INITIAL' | 'SUCCESSFUL' | 'FAILED' | 'PENDING' | 'CANCELLED' | 'EXPIRED' | 'REFUNDED'

export interface Order {
  readonly id: number
  readonly orderHash: string
  readonly buyer: Buyer
  readonly payment: Payment
  readonly price: Omit<Priced, 'products' | 'paymentInfo'>
  readonly items: readonly {
    readonly productId: number
    readonly productKey: string
    readonly productName: Localized
    readonly productImage: string
    readonly quantity: number
    readonly price: number
  }[]
  readonly createdAt: number
  paymentStatus: PaymentStatus
  orderStatus: string
  shippingCompany: string | null
  trackingCode: string | null
}

export const orders = partOfWorld(() => ({
  /** The newest first. */
  all: ordersOfFirstDay(),
  /** What the payment gateway says of the next orders in place of the truth. */
  nextStatus: null as PaymentStatus | null,
}))

export const ordersOf = ({ id }: Pick<Buyer, 'id'>): Order[] => orders.all.filter(({ buyer }) => buyer.id === id)

/** A guest who signs up finds the orders in the new account. */
export function handOverOrders(guest: string, { memberId, profileId }: { memberId: number; profileId: number }): void {
  orders.all = orders.all.map((order) => {
    if (order.buyer.id !== guest) return order
    return { ...order, buyer: { ...order.buyer, id: profileId, memberId, profileId, guestToken: null } }
  })
}

export function orderWith(hash: string): Order {
  const order = orders.all.find(({ orderHash }) => orderHash === hash)
  if (order) return order
  throw new RefusedCall('ORDER_NOT_FOUND', 'This order does not exist.')
}

/** Banks lend no small amounts. */
export const canPayByInstallments = ({ totalAmount }: Pick<Priced, 'totalAmount'>): boolean =>
  totalAmount >= leastForInstallments

/** Orders what lies in the cart, and takes the money. The message says why a bank has not paid. */
export function placeOrder(buyer: Buyer, coins: number): { order: Order; message: string | null } {
  const { products, paymentInfo, ...price } = priceCart(buyer, coins)
  const { payment } = cartOf(buyer)
  if (products.length === 0) throw new RefusedCall('EMPTY_CART')
  for (const { product, quantity } of products) checkStock(product, quantity)
  if (!price.shippingAddress) throw new RefusedCall('NO_ADDRESS')
  if (locationOfCountry(price.shippingAddress.country)?.key !== buyer.location) {
    throw new RefusedCall('WRONG_COUNTRY')
  }
  if (!payment) throw new RefusedCall('NO_PAYMENT_METHOD')
  if (coins > (price.coinDiscountDetail?.upperLimitAmount ?? 0)) throw new RefusedCall('TOO_MANY_COINS')
  if (payment.method === 'INSTALLMENT' && !canPayByInstallments(price)) throw new RefusedCall('NO_INSTALLMENTS')
  const { paymentStatus, message } = charge(payment)
  const id = newId()
  const order: Order = {
    id,
    orderHash: `VS${id}`,
    buyer,
    payment,
    price,
    items: products.map(({ product, quantity }) => itemOf(product, quantity, buyer)),
    createdAt: Date.now(),
    paymentStatus: 'PENDING',
    orderStatus: 'WAITING_FOR_PAYMENT',
    shippingCompany: isPickup(price.shippingAddress) ? 'in-store' : null,
    trackingCode: null,
  }
  orders.all = [order, ...orders.all]
  settle(order, orders.nextStatus ?? paymentStatus)
  return { order, message: message && textIn(buyer.language, message) }
}

/** Some cards and all installments wait until the owner has said yes on a page of the bank. */
function charge({ method, cardToken }: Payment): { paymentStatus: PaymentStatus; message: Localized | null } {
  if (method === 'INSTALLMENT') return { paymentStatus: 'PENDING', message: null }
  if (cardToken === null) return { paymentStatus: 'SUCCESSFUL', message: null }
  const { card, failureMessage } = chargeCard(cardToken)
  if (failureMessage) return { paymentStatus: 'FAILED', message: failureMessage }
  return { paymentStatus: card.brand === 'MasterCard' ? 'PENDING' : 'SUCCESSFUL', message: null }
}

/** What came of the payment. The goods leave the shop once, when the money is there. */
export function settle(order: Order, paymentStatus: PaymentStatus): void {
  const wasPaid = order.paymentStatus === 'SUCCESSFUL'
  order.paymentStatus = paymentStatus
  if (paymentStatus !== 'SUCCESSFUL' || wasPaid) return
  const { buyer, orderHash, price, payment, items } = order
  order.orderStatus = 'PREPARING'
  for (const { productId, quantity } of items) takeFromStock(productWith(productId), quantity)
  for (const copy of copiesOf(buyer)) {
    if (copy.mpcId === price.discountDetail?.memberProfileCouponId && price.discountDetail.isValid)
      copy.completedAt = Date.now()
  }
  if (buyer.memberId !== null) {
    moveCoins(buyer.memberId, 'SPENDING', price.coinDiscountDetail?.coinAmount ?? 0, orderHash)
    moveCoins(buyer.memberId, 'EARNING', price.coinbackValue, orderHash)
  }
  const cardOnFile = payment.method === 'CREDIT_CARD' ? { payment: { ...payment, cardToken: null } } : {}
  changeCart(buyer, { ...cardOnFile, mpcId: null, lines: [] })
}

/** The parcel goes on its way, and arrives. */
export function ship(order: Order, orderStatus: string): void {
  order.orderStatus = orderStatus
  if (order.shippingCompany === 'in-store') return
  order.shippingCompany = order.price.locationKey === 'TH' ? 'KERRY' : 'FedEx'
  order.trackingCode ??= `KEX${randomInt(1e10, 1e11)}TH`
}

function itemOf(product: ReturnType<typeof productWith>, quantity: number, buyer: Pick<Buyer, 'location'>) {
  return {
    productId: product.id,
    productKey: product.key,
    productName: product.name,
    productImage: `/cdn/products/${product.key}.svg`,
    quantity,
    price: priceOf(product, buyer).price,
  }
}

function ordersOfFirstDay(): Order[] {
  const buyer = { id: 2001, memberId: 1001, profileId: 2001, guestToken: null, language: 'en', location: 'TH' as const }
  return formerOrders.map((former, index) => {
    const items = Object.entries(former.items).map(([key, quantity]) => itemOf(productWithKey(key), quantity, buyer))
    const subtotal = items.reduce((sum, { price, quantity }) => sum + price * quantity, 0)
    const { shippingFee, freeShippingFrom, currency } = termsOfShop.TH
    const fee = subtotal >= freeShippingFrom ? 0 : shippingFee
    const bank = 'bank' in former ? banks.find(({ sourceType }) => sourceType === former.bank) : undefined
    return {
      id: 8001 + index,
      orderHash: former.orderHash,
      buyer,
      payment: {
        method: bank ? 'INSTALLMENT' : 'CREDIT_CARD',
        creditCardSuffix: bank ? null : '4242',
        cardToken: null,
        installmentSourceType: bank?.sourceType ?? null,
        installmentTermsLength: bank ? 6 : null,
      },
      price: {
        subtotal,
        shippingFee: fee,
        totalAmount: subtotal + fee,
        coinbackValue: Math.floor(subtotal / 100),
        currency,
        locationKey: 'TH',
        shippingAddress: savedAddresses.get(buyer.id)?.[0] ?? null,
        discountDetail: null,
        coinDiscountDetail: null,
      },
      items,
      createdAt: Date.now() - former.daysAgo * 24 * 60 * 60 * 1000,
      paymentStatus: 'paymentStatus' in former ? former.paymentStatus : 'SUCCESSFUL',
      orderStatus: 'CANCELLED',
      shippingCompany: null,
      trackingCode: null,
      ...('shipping' in former ? former.shipping : {}),
    }
  })
}
