import { deviceDate, enumByName, type Infer, int, listOf, model, num, orNull, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'
import type { Outcome } from '../single_request'
import { coinDiscountDetail } from './cart'
import { cartDiscountDetail } from './discount'
import { paymentInfoData, paymentOptionType } from './payment'

export const paymentStatus = enumByName([
  'INITIAL',
  'SUCCESSFUL',
  'FAILED',
  'PENDING',
  'CANCELLED',
  'EXPIRED',
  'REFUNDED',
])
export type PaymentStatus = Infer<typeof paymentStatus>

/** A payment is pending until the servers say more. */
export function outcomeOf(status: PaymentStatus | null): Outcome {
  if (status === 'SUCCESSFUL') return 'done'
  return status === null || status === 'INITIAL' || status === 'PENDING' ? 'pending' : 'refused'
}

const orderDetail = model({
  productId: int,
  productKey: text,
  productName: text,
  productImage: text,
  quantity: int,
  price: num,
})
export type OrderDetail = Infer<typeof orderDetail>

/** An order. Whether it is paid must be known whatever else is wrong with the record. */
export const orderData = model({
  /** By this the buyer knows the order, too. */
  orderHash: text,
  paymentStatus: withDefault(paymentStatus, 'INITIAL'),
  ...eachIfReadable({
    paymentMethod: paymentOptionType,
    paymentInfo: paymentInfoData,
    totalAmount: num,
    subtotal: num,
    shippingFee: num,
    currency: text,
    orderDetail: orNull(listOf(orderDetail)),
    discountDetail: cartDiscountDetail,
    coinDiscountDetail,
    /** The coins that the buyer gets. */
    coinbackAmount: num,
    /** How far it is on its way to the buyer. */
    orderStatus: text,
    /** "in-store" when the buyer collects it. */
    shippingCompany: text,
    trackingCode: text,
    createdAt: deviceDate,
    id: int,
    profileId: int,
    guestToken: text,
    /** ID of the payment at the payment gateway. */
    chargeId: text,
    shippingAddress: text,
    shippingSubDistrict: text,
    shippingDistrict: text,
    shippingProvince: text,
    shippingZipcode: text,
    email: text,
    fullName: text,
    phoneNo: text,
    updatedAt: deviceDate,
  }),
})
export type OrderData = Infer<typeof orderData>

/** What came of placing an order. */
export const placeOrderData = model({
  paymentStatus,
  ...eachIfReadable({
    /** Why it is not paid. */
    message: text,
    order: orderData,
    /** A page of the bank, on which the buyer confirms the payment. */
    authorizeUri: text,
  }),
})
export type PlaceOrderData = Infer<typeof placeOrderData>
