import * as v from 'valibot'
import type { Moment } from '../../core/server_date'
import { anything, bool, deviceMoment, type Field, type Infer, int, model, num, text } from '../fields'
import { localized, type TextLocalizationData } from '../localized_text'

/** The server sends one text for each language, or a single text for all languages. */
const warning: Field<TextLocalizationData | null> = v.pipe(
  anything,
  v.transform((value) => (typeof value === 'string' ? { EN: value, TH: value, zh_HK: value } : value)),
  localized,
)

/** Discount from a coupon. */
export const cartDiscountDetail = model({
  /** Needed to remove the coupon from the cart. */
  memberProfileCouponId: int,
  discount: num,
  warningMessage: warning,
  discountCode: text,
  /** False if the coupon does not apply to the current cart. */
  isValid: bool,
  expiredAt: deviceMoment,
  currency: text,
})
export type CartDiscountDetail = Infer<typeof cartDiscountDetail>

/** True if the coupon applies to the current cart, or if the server has not checked it. */
export const isApplicable = (discount: CartDiscountDetail | null): boolean => discount?.isValid !== false

export const isPast = (end: Moment | null): boolean => end !== null && end.moment < Date.now()

export const hasCountdown = ({ expiredAt }: CartDiscountDetail): boolean => expiredAt !== null && !isPast(expiredAt)
