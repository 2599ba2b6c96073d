import { Hono } from 'hono'
import { html } from 'hono/html'
import * as v from 'valibot'
import { localized, textIn } from '../data/localized'
import { banks, minInstallmentBaht } from '../data/shop/banks'
import { webPage } from '../pages/web_page'
import { bodyOf, inAnyOrder, RefusedCall, requestLanguage, success } from '../replies'
import { change, requireExisting } from '../world/changes'
import { resettableState } from '../world/resettable_state'
import { destinationWith } from '../world/shop_addresses'
import { type Buyer, buyerOf, buyerWithProfile } from '../world/shop_buyers'
import { changeCart, type Payment, paymentInfoOf, priceCart } from '../world/shop_carts'
import {
  canPayByInstallments,
  type Order,
  orders,
  ordersOf,
  type PaymentStatus,
  placeOrder,
  setParcelStatus,
  setPaymentStatus,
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

const state = resettableState(() => ({
  omittedFields: [] as readonly string[],
  nextPaymentStatuses: [] as readonly PaymentStatus[],
}))

export const calls = new Hono()
  .post('/api/marketplace/cart/paymentOptions', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, appVersion: v.string(), coinDiscount }))
    const price = priceCart(buyerWithProfile(c, body.profileId), body.coinDiscount ?? 0)
    const creditCard = { type: 'CREDIT_CARD', infoMessage: null, isActive: true, installmentBanks: [] }
    return success(c, price.locationKey === 'TH' ? [creditCard, installmentsFor(price)] : [creditCard])
  })
  .post('/api/marketplace/cart/addShippingAddress', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, shippingId: v.number() }))
    const buyer = buyerWithProfile(c, body.profileId)
    if (!destinationWith(buyer, body.shippingId)) throw new RefusedCall('ADDRESS_NOT_FOUND')
    changeCart(buyer, { shippingId: body.shippingId })
    return success(c)
  })
  .post('/api/marketplace/cart/addPaymentMethod', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, paymentInfo: v.variant('method', [card, plan]) }))
    changeCart(buyerWithProfile(c, body.profileId), { payment: paymentFrom(body.paymentInfo) })
    return success(c)
  })
  .post('/api/marketplace/cart/placeOrder', async (c) => {
    const body = await bodyOf(c, v.object({ profileId, coinDiscount }))
    const { order, message } = placeOrder(buyerWithProfile(c, body.profileId), body.coinDiscount ?? 0)
    const { paymentStatus, orderHash, buyer } = order
    const page = `http://bank.localhost:${new URL(c.req.url).port}/authorize/${orderHash}?language=${buyer.language}`
    const authorizeUri = paymentStatus === 'PENDING' ? page : null
    return success(
      c,
      omitFields({ paymentStatus, message, order: omitFields(orderRecord(order, buyer)), authorizeUri }),
    )
  })
  .get('/api/marketplace/order/hash/:hash', (c) => {
    const buyer = buyerOf(c)
    const order = ownOrder(buyer, c.req.param('hash'))
    const [status, ...later] = state.nextPaymentStatuses
    state.nextPaymentStatuses = later
    if (status) setPaymentStatus(order, status)
    return success(c, orderRecord(order, buyer))
  })
  .post('/api/marketplace/order/all', async (c) => {
    const body = await bodyOf(c, v.object({ profileId }))
    const buyer = buyerWithProfile(c, body.profileId)
    return success(
      c,
      inAnyOrder(ordersOf(buyer)).map((order) => orderRecord(order, buyer)),
    )
  })
  // When the bank redirects to this page, the app closes the web view.
  .get('/marketplace/payment/:method/:hash/completed', (c) => {
    const { title, text } = thanks[requestLanguage(c)]
    return webPage(c, { language: requestLanguage(c), title, body: html`<p class="lead">${text}</p>` })
  })

const omitFields = (reply: object) =>
  Object.fromEntries(Object.entries(reply).filter(([key]) => !state.omittedFields.includes(key)))

function installmentsFor(price: Parameters<typeof canPayByInstallments>[0]) {
  const minimum = minInstallmentBaht.toLocaleString('en')
  const isActive = canPayByInstallments(price)
  return {
    type: 'INSTALLMENT',
    infoMessage: isActive
      ? localized('0% interest', 'ดอกเบี้ย 0%', '免息')
      : localized(`From ${minimum} THB`, `เมื่อซื้อครบ ${minimum} บาท`, `購物滿 ${minimum} THB 適用`),
    isActive,
    installmentBanks: banks,
  }
}

function paymentFrom(paymentInfo: v.InferOutput<typeof card> | v.InferOutput<typeof plan>): Payment {
  if (paymentInfo.method === 'CREDIT_CARD') {
    const { creditCardToken, ...payment } = paymentInfo
    return { ...payment, cardToken: creditCardToken }
  }
  const { creditCardToken, ...payment } = paymentInfo
  const bank = banks.find(({ sourceType }) => sourceType === paymentInfo.installmentSourceType)
  if (bank?.installmentTermsLength.includes(paymentInfo.installmentTermsLength)) return { ...payment, cardToken: null }
  throw new RefusedCall('PLAN_NOT_FOUND')
}

function ownOrder(buyer: Buyer, hash: string): Order {
  const order = ordersOf(buyer).find(({ orderHash }) => orderHash === hash)
  if (order) return order
  throw new RefusedCall('ORDER_NOT_FOUND', 'This order does not exist.')
}

function orderRecord({ buyer, payment, price, items, createdAt, ...order }: Order, { language }: Buyer) {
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

const latestOrder = (): Order => requireExisting(orders.all[0], 'order')

export const changes = {
  /** Payment status of new orders, such as "PENDING". If null, the status depends on the payment method. */
  newOrderStatus: change(v.nullable(paymentStatus), (status) => {
    orders.nextStatus = status
  }),
  /** Fields that are missing in the response to a new order, such as "orderHash". */
  omittedOrderFields: change(v.array(v.string()), (keys) => {
    state.omittedFields = keys
  }),
  /** Each time the app reloads an order, the order gets the next of these payment statuses. */
  orderStatuses: change(v.array(paymentStatus), (statuses) => {
    state.nextPaymentStatuses = statuses
  }),
  /** Delivery status of the latest order, such as "SHIPPED". */
  latestOrderStatus: change(v.string(), (status) => setParcelStatus(latestOrder(), status)),
}
