import * as v from 'valibot'
import type { Moment } from '../../core/server_date'
import { anything, bool, deviceMoment, type Field, type Infer, int, model, num, text } from '../fields'
import { localized, type TextLocalizationData } from '../localized_text'

/** Some warnings come in each language of the app, others as one text for everybody. */
const warning: Field<TextLocalizationData | null> = v.pipe(
  anything,
  v.transform((found) => (typeof found === 'string' ? { EN: found, TH: found, zh_HK: found } : found)),
  localized,
)

/** What a coupon takes off a cart, a product or an order. */
export const cartDiscountDetail = model({
  /** The member's own copy of the coupon; by this the cart gives it back. */
  memberProfileCouponId: int,
  discount: num,
  warningMessage: warning,
  discountCode: text,
  /** Whether it fits this cart. */
  isValid: bool,
  expiredAt: deviceMoment,
  currency: text,
})
export type CartDiscountDetail = Infer<typeof cartDiscountDetail>

export const hasPassed = (end: Moment | null): boolean => end !== null && end.moment < Date.now()

/** Whether its end is to come. */
export const hasCountdown = ({ expiredAt }: CartDiscountDetail): boolean => expiredAt !== null && !hasPassed(expiredAt)
