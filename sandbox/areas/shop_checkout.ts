import { Hono } from 'hono'
import { html } from 'hono/html'
import * as v from 'valibot'
import { localized, textIn } from '../data/localized'
import { banks, leastForInstallments } from '../data/shop/banks'
import { languageOf, webPage } from '../pages/web_page'
import { bodyOf, RefusedCall, success } from '../replies'
import { change, existing } from '../world/changes'
import { partOfWorld } from '../world/parts'
import { destinationWith } from '../world/shop_addresses'
import { type Buyer, buyerIn, buyerOf } from '../world/shop_buyers'
import { changeCart, type Payment, paymentInfoOf, priceCart } from '../world/shop_carts'
import {
  canPayByInstallments,
  type Order,
  orders,
  ordersOf,
  type PaymentStatus,
  placeOrder,
  settle,
  ship,
} from '../world/shop_orders'

const profileId = v.nullable(v.number())
const coinDiscount = v.nullable(v.pipe(v.number(), v.minValue(1)))
const card = v.strictObject({
  method: v.literal('CREDIT_CARD'),
  creditCardToken: v.string(),
  creditCardSuffix: v.string(),
  installmentSourceType: v.null(),
  installmentTermsLength: v.null(),
})
const plan = v.strictObject({
  method: v.literal('INSTALLMENT'),
  installmentSourceType: v.string(),
  installmentTermsLength: v.number(),
  creditCardToken: v.null(),
  creditCardSuffix: v.null(),
})

const paymentStatus = v.picklist(['INITIAL', 'SUCCESSFUL', 'FAILED', 'PENDING', 'CANCELLED', 'EXPIRED', 'REFUNDED'])

const answers = partOfWorld(() => ({
  /** What those to a new order lack. */
  without: [] as readonly string[],
  /** How the payment has gone on by the next time that somebody asks, and the time after that … */
  statuses: [] as readonly PaymentStatus[],
}))

/** From the full cart to the parcel. */
export const calls = new Hono()
  .post('/api/marketplace/cart/paymentOptions', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, appVersion: v.string(), coinDiscount }))
    const price = priceCart(buyerIn(c, body.profileId), body.coinDiscount ?? 0)
    const creditCard = { type: 'CREDIT_CARD', infoMessage: null, isActive: true, installmentBanks: [] }
    return success(c, price.locationKey === 'TH' ? [creditCard, installmentsFor(price)] : [creditCard])
  })
  .post('/api/marketplace/cart/addShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number() }))
    const buyer = buyerIn(c, body.profileId)
    if (!destinationWith(buyer, body.shippingId)) throw new RefusedCall('ADDRESS_NOT_FOUND')
    changeCart(buyer, { shippingId: body.shippingId })
    return success(c)
  })
  .post('/api/marketplace/cart/addPaymentMethod', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, paymentInfo: v.variant('method', [card, plan]) }))
    changeCart(buyerIn(c, body.profileId), { payment: paymentFrom(body.paymentInfo) })
    return success(c)
  })
  .post('/api/marketplace/cart/placeOrder', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, coinDiscount }))
    const { order, message } = placeOrder(buyerIn(c, body.profileId), body.coinDiscount ?? 0)
    const { paymentStatus, orderHash, buyer } = order
    const page = `http://bank.localhost:${new URL(c.req.url).port}/authorize/${orderHash}?language=${buyer.language}`
    const authorizeUri = paymentStatus === 'PENDING' ? page : null
    return success(c, without({ paymentStatus, message, order: without(record(order, buyer)), authorizeUri }))
  })
  .get('/api/marketplace/order/hash/:hash', (c) => {
    const buyer = buyerOf(c)
    const order = ownOrder(buyer, c.req.param('hash'))
    const [status, ...later] = answers.statuses
    answers.statuses = later
    if (status) settle(order, status)
    return success(c, record(order, buyer))
  })
  .post('/api/marketplace/order/all', async (c) => {
    const body = await bodyOf(c, v.object({ profileId }))
    const buyer = buyerIn(c, body.profileId)
    return success(
      c,
      ordersOf(buyer).map((order) => record(order, buyer)),
    )
  })
  // Whoever comes from the bank ends here; the app has noticed by then.
  .get('/marketplace/payment/:method/:hash/completed', (c) => {
    const { title, text } = thanks[languageOf(c)]
    return webPage(c, { language: languageOf(c), title, body: html`<p class="lead">${text}</p>` })
  })

const without = (reply: object) =>
  Object.fromEntries(Object.entries(reply).filter(([key]) => !answers.without.includes(key)))

function installmentsFor(price: Parameters<typeof canPayByInstallments>[0]) {
  const least = leastForInstallments.toLocaleString('en')
  const isActive = canPayByInstallments(price)
  return {
    type: 'INSTALLMENT',
    infoMessage: isActive
      ? localized('0% interest', 'ดอกเบี้ย 0%', '免息')
      : localized(`From ฿ ${least} on`, `เมื่อซื้อครบ ${least} บาท`, `購物滿 ${least} 泰銖適用`),
    isActive,
    installmentBanks: banks,
  }
}

function paymentFrom(given: v.InferOutput<typeof card> | v.InferOutput<typeof plan>): Payment {
  if (given.method === 'CREDIT_CARD') {
    const { creditCardToken, ...payment } = given
    return { ...payment, cardToken: creditCardToken }
  }
  const { creditCardToken, ...payment } = given
  const bank = banks.find(({ sourceType }) => sourceType === given.installmentSourceType)
  if (bank?.installmentTermsLength.includes(given.installmentTermsLength)) return { ...payment, cardToken: null }
  throw new RefusedCall('PLAN_NOT_FOUND')
}

/** Nobody sees what others have ordered. */
function ownOrder(buyer: Buyer, hash: string): Order {
  const order = ordersOf(buyer).find(({ orderHash }) => orderHash === hash)
  if (order) return order
  throw new RefusedCall('ORDER_NOT_FOUND', 'This order does not exist.')
}

/** An order as the app gets it, in the language of who reads it. */
function record({ buyer, payment, price, items, createdAt, ...order }: Order, { language }: Buyer) {
  const { shippingAddress, coinbackValue, locationKey, ...amounts } = price
  return {
    ...order,
    ...amounts,
    orderDetail: items.map((item) => ({ ...item, productName: textIn(language, item.productName) })),
    paymentMethod: payment.method,
    paymentInfo: paymentInfoOf(payment),
    coinbackAmount: coinbackValue,
    createdAt: new Date(createdAt).toISOString(),
    updatedAt: new Date(createdAt).toISOString(),
    profileId: buyer.profileId,
    guestToken: buyer.guestToken,
    chargeId: `chrg_${order.id}`,
    shippingAddress: shippingAddress?.address ?? null,
    shippingSubDistrict: shippingAddress?.subDistrict ?? null,
    shippingDistrict: shippingAddress?.district ?? null,
    shippingProvince: shippingAddress?.province ?? null,
    shippingZipcode: shippingAddress?.zipCode ?? null,
    email: shippingAddress?.email ?? null,
    fullName: shippingAddress?.fullName ?? null,
    phoneNo: shippingAddress?.phoneNumber ?? null,
  }
}

const thanks = {
  en: { title: 'Thank you!', text: 'You can go back to the app now.' },
  th: { title: 'ขอบคุณค่ะ', text: 'กลับไปที่แอปได้เลย' },
  'zh-HK': { title: '多謝！', text: '你可以返回應用程式了。' },
}

const latestOrder = (): Order => existing(orders.all[0], 'order')

export const changes = {
  /** What the gateway says of the payments of new orders: "PENDING", "EXPIRED" …; null is the truth again. */
  placedOrders: change(v.nullable(paymentStatus), (status) => {
    orders.nextStatus = status
  }),
  /** What the answers to new orders lack: "authorizeUri", "order", "orderHash", "paymentMethod". */
  placedWithout: change(v.array(v.string()), (keys) => {
    answers.without = keys
  }),
  /** How a payment goes on, each time the app asks for its order: ["PENDING", "SUCCESSFUL"]. */
  orderStatuses: change(v.array(paymentStatus), (statuses) => {
    answers.statuses = statuses
  }),
  /** What becomes of the latest order: "SHIPPED", "DELIVERED" … */
  parcel: change(v.string(), (status) => ship(latestOrder(), status)),
}
