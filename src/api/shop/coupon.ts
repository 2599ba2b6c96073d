import type { Moment } from '../../core/server_date'
import { bool, deviceMoment, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { cartDiscountDetail, hasPassed } from './discount'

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
  /** The colour is six hexadecimal digits. */
  label: model({ color: text, text }),
  ...eachIfReadable({ partnerName: text }),
})
export type CouponDetail = Infer<typeof couponDetail>

export const hasLabel = ({ label }: CouponDetail): boolean => Boolean(label?.text)

/** Fields of both the claim and the redeem rules. The app does not evaluate them. */
const rules = eachIfReadable({
  shouldShow: bool,
  shouldUseOptimize: bool,
  optimizeValue: model({ value: int, unit: text }),
  limit: int,
})

/** A coupon as the member sees it. */
export const couponData = model({
  /** That of a friend's invitation goes by its `discountCode`. */
  couponType: enumByName(['DEFAULT', 'DISCOUNT_CODE', 'REFERRAL']),
  couponId: int,
  /** The member's own copy. There is none before the coupon is claimed. */
  memberProfileCouponId: int,
  couponCode: text,
  discountCode: text,
  /** What the staff of a shop scans. */
  usageCode: text,
  detail: couponDetail,
  status: couponStatus,
  unAvailableReasons: text,
  couponExpiredAt: deviceMoment,
  /** End of the member's own copy. */
  profileCouponExpiredAt: deviceMoment,
  metadata: model({
    claim: model({ expiredInHours: int, showCountdownAfterHours: int, ...rules }),
    /** Who redeems it has so many minutes to use it. */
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

/** A coupon, and what it would take off the cart. */
export const discountCouponData = model({ coupon: couponData, discount: cartDiscountDetail })
export type DiscountCouponData = Infer<typeof discountCouponData>

/** How a discount is taken into use. */
export const useDiscountCouponData = model({
  /** "SUCCESS" when it is. */
  status: text,
  /** What comes next. */
  action: enumByName(['GO_TO_CART', 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG']),
})
export type UseDiscountCouponData = Infer<typeof useDiscountCouponData>

export const isExpired = ({ couponExpiredAt }: CouponData): boolean => hasPassed(couponExpiredAt)

export const isProfileCouponExpired = ({ profileCouponExpiredAt }: CouponData): boolean =>
  hasPassed(profileCouponExpiredAt)

/** Until when the member can use it: their own copy may end before the coupon does. */
export function endOf({ couponExpiredAt: end, profileCouponExpiredAt: ownEnd }: CouponData): Moment | null {
  return end && ownEnd && ownEnd.moment < end.moment ? ownEnd : end
}

/** These coupons apply to the cart. The others are redeemed at a counter. */
export const isForCart = ({ couponType }: CouponData): boolean =>
  couponType === 'DISCOUNT_CODE' || couponType === 'REFERRAL'

/** By this code the servers know the coupon: an invitation by that of the friend. */
export const codeOf = ({ couponType, couponCode, discountCode }: CouponData): string | null =>
  couponType === 'REFERRAL' ? discountCode : couponCode

const HOUR = 60 * 60 * 1000

/** A redeemed coupon runs out within minutes; a claimed one counts down on its last day. */
export function shouldShowCountdown({ status, profileCouponExpiredAt: end, metadata }: CouponData): boolean {
  if (end === null) return false
  if (status === 'REDEEMED') return metadata?.redeem?.expiredInMins != null
  const claim = metadata?.claim
  if (status !== 'CLAIMED' || claim?.expiredInHours == null || hasPassed(end)) return false
  return Math.floor((end.moment - Date.now()) / HOUR) < (claim.showCountdownAfterHours ?? 24)
}
