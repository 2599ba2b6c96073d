import type { Moment } from '../../core/server_date'
import { bool, deviceMoment, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { cartDiscountDetail, isPast } from './discount'

const couponStatus = enumByName([
  'CLAIMABLE',
  'CLAIMED',
  'REDEEMED',
  'COMPLETED',
  'EXPIRED',
  'FULLY_CLAIMED',
  'FULLY_REDEEMED',
  'LOCKED',
  'UNAVAILABLE',
])
export type CouponStatus = Infer<typeof couponStatus>

const couponDetail = model({
  highlightName: text,
  shortName: text,
  fullName: text,
  shortDescription: text,
  description: text,
  discountDescription: text,
  conditions: listOf(text),
  images: listOf(text),
  thumbnail: text,
  partnerBranch: text,
  /** `color` has six hexadecimal digits, such as "29BCB2". */
  label: model({ color: text, text }),
  ...eachIfReadable({ partnerName: text }),
})
export type CouponDetail = Infer<typeof couponDetail>

export const hasLabel = ({ label }: CouponDetail): boolean => Boolean(label?.text)

const rules = eachIfReadable({
  shouldShow: bool,
  shouldUseOptimize: bool,
  optimizeValue: model({ value: int, unit: text }),
  limit: int,
})

export const couponData = model({
  couponType: enumByName(['DEFAULT', 'DISCOUNT_CODE', 'REFERRAL']),
  couponId: int,
  /** Null until the member has claimed the coupon. */
  memberProfileCouponId: int,
  couponCode: text,
  discountCode: text,
  /** Code that the shop staff scans. */
  usageCode: text,
  detail: couponDetail,
  status: couponStatus,
  unAvailableReasons: text,
  couponExpiredAt: deviceMoment,
  /** Time when the claimed coupon expires. */
  profileCouponExpiredAt: deviceMoment,
  metadata: model({
    /** The app shows a countdown when fewer than `showCountdownAfterHours` hours are left. */
    claim: model({ expiredInHours: int, showCountdownAfterHours: int, ...rules }),
    /** A redeemed coupon expires after `expiredInMins` minutes. */
    redeem: model({ expiredInMins: int, ...rules }),
  }),
  user: model({
    completedAt: deviceMoment,
    ...eachIfReadable({ claimedAt: deviceMoment, redeemedCount: int, profileRedeemLimit: int }),
  }),
  ...eachIfReadable({
    badge: text,
    label: text,
    availableTimeSlots: listOf(model({ start: text, end: text })),
    startedAt: deviceMoment,
    claimedCount: int,
    redeemedCount: int,
    currency: text,
  }),
})
export type CouponData = Infer<typeof couponData>

export const discountCouponData = model({ coupon: couponData, discount: cartDiscountDetail })
export type DiscountCouponData = Infer<typeof discountCouponData>

export const useDiscountCouponData = model({
  /** "SUCCESS" if the coupon was applied. */
  status: text,
  action: enumByName(['GO_TO_CART', 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG']),
})
export type UseDiscountCouponData = Infer<typeof useDiscountCouponData>

export const isExpired = ({ couponExpiredAt }: CouponData): boolean => isPast(couponExpiredAt)

export const isProfileCouponExpired = ({ profileCouponExpiredAt }: CouponData): boolean =>
  isPast(profileCouponExpiredAt)

/** Returns the earlier of the coupon's two expiry times. */
export function expiryOf({ couponExpiredAt, profileCouponExpiredAt: copyExpiredAt }: CouponData): Moment | null {
  const isCopyEarlier = couponExpiredAt && copyExpiredAt && copyExpiredAt.moment < couponExpiredAt.moment
  return isCopyEarlier ? copyExpiredAt : couponExpiredAt
}

/** False for coupons that the member shows at the counter of a shop. */
export const isForCart = ({ couponType }: CouponData): boolean =>
  couponType === 'DISCOUNT_CODE' || couponType === 'REFERRAL'

/** Returns the code for all requests about the coupon except claims, which always need the `couponCode`. */
export const requestCodeOf = ({ couponType, couponCode, discountCode }: CouponData): string | null =>
  couponType === 'REFERRAL' ? discountCode : couponCode

const HOUR = 60 * 60 * 1000

export function shouldShowCountdown({ status, profileCouponExpiredAt: end, metadata }: CouponData): boolean {
  if (end === null) return false
  if (status === 'REDEEMED') return metadata?.redeem?.expiredInMins != null
  const claim = metadata?.claim
  if (status !== 'CLAIMED' || claim?.expiredInHours == null || isPast(end)) return false
  return Math.floor((end.moment - Date.now()) / HOUR) < (claim.showCountdownAfterHours ?? 24)
}
