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

const outcomes: Readonly<Record<PaymentStatus, Outcome>> = {
  INITIAL: 'pending',
  PENDING: 'pending',
  SUCCESSFUL: 'done',
  FAILED: 'refused',
  CANCELLED: 'refused',
  EXPIRED: 'refused',
  REFUNDED: 'refused',
}

/** An unknown status counts as pending, because the payment may still succeed. */
export const outcomeOf = (status: PaymentStatus | null): Outcome => (status ? outcomes[status] : 'pending')

const orderDetail = model({
  productId: int,
  productKey: text,
  productName: text,
  productImage: text,
  quantity: int,
  price: num,
})
export type OrderDetail = Infer<typeof orderDetail>

/** The app must be able to read `paymentStatus` even if other fields are invalid. */
export const orderData = model({
  /** Order number. */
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
    coinbackAmount: num,
    /** Delivery status, such as "SHIPPED". */
    orderStatus: text,
    /** "in-store" if the customer picks up the order. */
    shippingCompany: text,
    trackingCode: text,
    createdAt: deviceDate,
    id: int,
    profileId: int,
    guestToken: text,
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

export const placeOrderData = model({
  paymentStatus,
  ...eachIfReadable({
    message: text,
    order: orderData,
    /** URL of the bank's page on which the customer confirms the payment. */
    authorizeUri: text,
  }),
})
export type PlaceOrderData = Infer<typeof placeOrderData>
