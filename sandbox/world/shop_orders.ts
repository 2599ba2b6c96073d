import { randomInt } from 'node:crypto'
import { type Localized, textIn } from '../data/localized'
import { locationOfCountry } from '../data/locations'
import { banks, minInstallmentBaht } from '../data/shop/banks'
import { pastOrders } from '../data/shop/orders'
import { shopTermsByRegion } from '../data/shop/terms'
import { addressesByProfile, addressOfBranch, branches } from '../data/shop_addresses'
import { RefusedCall } from '../replies'
import { chargeCard } from './card_tokens'
import { addOrderCoins } from './coins'
import { newId, resettableState } from './resettable_state'
import type { Buyer } from './shop_buyers'
import { cartOf, changeCart, checkStock, isPickup, type Payment, priceCart } from './shop_carts'
import { priceOf, productWith, productWithKey, takeFromStock } from './shop_catalog'
import { copiesOf } from './shop_coupons'

type PricedCart = ReturnType<typeof priceCart>

export type PaymentStatus = 'INITIAL' | 'SUCCESSFUL' | 'FAILED' | 'PENDING' | 'CANCELLED' | 'EXPIRED' | 'REFUNDED'

export interface Order {
  readonly id: number
  readonly orderHash: string
  readonly buyer: Buyer
  readonly payment: Payment
  readonly price: Omit<PricedCart, 'products' | 'paymentInfo'>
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

export const orders = resettableState(() => ({
  /** Newest first. */
  all: createInitialOrders(),
  /** Payment status of new orders, if a test has set one. */
  nextStatus: null as PaymentStatus | null,
}))

export const ordersOf = ({ id }: Pick<Buyer, 'id'>): Order[] => orders.all.filter(({ buyer }) => buyer.id === id)

export function moveOrdersToAccount(
  guest: string,
  { memberId, profileId }: { memberId: number; profileId: number },
): void {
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

export const canPayByInstallments = ({ totalAmount }: Pick<PricedCart, 'totalAmount'>): boolean =>
  totalAmount >= minInstallmentBaht

/** If the bank declines the payment, `message` contains the reason. */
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
  setPaymentStatus(order, orders.nextStatus ?? paymentStatus)
  return { order, message: message && textIn(buyer.language, message) }
}

/** Starts a payment. Installments and Mastercard payments are pending until the customer approves them at the bank. */
function charge({ method, cardToken }: Payment): { paymentStatus: PaymentStatus; message: Localized | null } {
  if (method === 'INSTALLMENT') return { paymentStatus: 'PENDING', message: null }
  if (cardToken === null) return { paymentStatus: 'SUCCESSFUL', message: null }
  const { card, failureMessage } = chargeCard(cardToken)
  if (failureMessage) return { paymentStatus: 'FAILED', message: failureMessage }
  return { paymentStatus: card.brand === 'MasterCard' ? 'PENDING' : 'SUCCESSFUL', message: null }
}

/** When the payment is successful, also updates the stock and the coins, and empties the cart. */
export function setPaymentStatus(order: Order, paymentStatus: PaymentStatus): void {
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
    addOrderCoins(buyer.memberId, 'SPENDING', price.coinDiscountDetail?.coinAmount ?? 0, orderHash)
    addOrderCoins(buyer.memberId, 'EARNING', price.coinbackValue, orderHash)
  }
  const cardOnFile = payment.method === 'CREDIT_CARD' ? { payment: { ...payment, cardToken: null } } : {}
  changeCart(buyer, { ...cardOnFile, mpcId: null, lines: [] })
}

export function setParcelStatus(order: Order, orderStatus: string): void {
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

function createInitialOrders(): Order[] {
  const buyer = { id: 2001, memberId: 1001, profileId: 2001, guestToken: null, language: 'en', location: 'TH' } as const
  return pastOrders.map((past, index) => {
    const items = Object.entries(past.items).map(([key, quantity]) => itemOf(productWithKey(key), quantity, buyer))
    const subtotal = items.reduce((sum, { price, quantity }) => sum + price * quantity, 0)
    const { shippingFee, freeShippingFrom, currency } = shopTermsByRegion.TH
    const fee = subtotal >= freeShippingFrom ? 0 : shippingFee
    const [home] = addressesByProfile.get(buyer.id) ?? []
    const isCollected = 'shipping' in past && past.shipping.shippingCompany === 'in-store'
    const branch = isCollected ? branches[0] : undefined
    const bank = 'bank' in past ? banks.find(({ sourceType }) => sourceType === past.bank) : undefined
    return {
      id: 8001 + index,
      orderHash: past.orderHash,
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
        shippingAddress: home ? { ...home, ...(branch && { address: addressOfBranch(branch) }) } : null,
        discountDetail: null,
        coinDiscountDetail: null,
      },
      items,
      createdAt: Date.now() - past.daysAgo * 24 * 60 * 60 * 1000,
      paymentStatus: 'paymentStatus' in past ? past.paymentStatus : 'SUCCESSFUL',
      orderStatus: 'CANCELLED',
      shippingCompany: null,
      trackingCode: null,
      ...('shipping' in past ? past.shipping : {}),
    }
  })
}
