import { localized, priceText } from '../data/localized'
import { couponUnusable, refusals } from '../data/refusals'
import { initialCouponCopies, type ShopCoupon, shopCoupons } from '../data/shop/coupons'
import type { Product } from '../data/shop/product'
import { shopTermsByRegion } from '../data/shop/terms'
import { RefusedCall } from '../replies'
import { invitationOf } from './coins'
import { mainProfileOf, people } from './profiles'
import { newId, resettableState } from './resettable_state'
import type { Buyer } from './shop_buyers'
import { priceOf, roundAmount } from './shop_catalog'

/** A coupon in a buyer's account. The API calls it "member profile coupon" (`mpc`). */
export interface CouponCopy {
  readonly mpcId: number
  readonly buyer: Buyer['id']
  readonly couponId: number
  /** For referral coupons: the code of the friend who has invited the buyer. */
  readonly discountCode: string | null
  readonly claimedAt: number
  redeemedAt: number | null
  completedAt: number | null
  /** Set for coupons that expire at a different time for each buyer. */
  expiresAt: number | null
}

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

export const coupons = resettableState(() => ({
  resetAt: Date.now(),
  copies: createInitialCopies(),
  testStatusByCode: new Map<string, string>(),
}))

function createInitialCopies(): CouponCopy[] {
  const ago = (hours: number) => Date.now() - hours * HOUR
  return initialCouponCopies.map((copy) => ({
    ...newCopy(copy.mpcId, copy.buyer, couponWith(copy.couponId), ago(copy.claimed)),
    redeemedAt: 'redeemed' in copy ? ago(copy.redeemed) : null,
    completedAt: 'completed' in copy ? ago(copy.completed) : null,
  }))
}

function newCopy(
  mpcId: number,
  buyer: Buyer['id'],
  { couponId, validHoursAfterClaim }: ShopCoupon,
  claimedAt: number,
  discountCode: string | null = null,
): CouponCopy {
  const expiresAt = validHoursAfterClaim === undefined ? null : claimedAt + validHoursAfterClaim * HOUR
  return { mpcId, buyer, couponId, discountCode, claimedAt, redeemedAt: null, completedAt: null, expiresAt }
}

export function couponWith(id: number): ShopCoupon {
  return requireCoupon(shopCoupons.find(({ couponId }) => couponId === id))
}

function requireCoupon<Found>(coupon: Found | undefined): Found {
  if (coupon !== undefined) return coupon
  throw new RefusedCall('INVALID_COUPON')
}

export const copiesOf = ({ id }: Buyer): CouponCopy[] => coupons.copies.filter(({ buyer }) => buyer === id)

export function ownCopy(buyer: Buyer, copyId: number): CouponCopy {
  return requireCoupon(copiesOf(buyer).find(({ mpcId }) => mpcId === copyId))
}

export const startTimeOf = ({ validDays: [first] }: ShopCoupon): number => coupons.resetAt + first * DAY
export const endTimeOf = ({ validDays: [, last] }: ShopCoupon): number => coupons.resetAt + last * DAY

export const claimCountOf = ({ couponId, claimed }: ShopCoupon): number =>
  claimed + coupons.copies.filter((copy) => copy.couponId === couponId).length

export const redeemCountOf = ({ couponId }: ShopCoupon): number =>
  coupons.copies.filter((copy) => copy.couponId === couponId && copy.redeemedAt !== null).length

export function statusOf(coupon: ShopCoupon, copy?: CouponCopy): string {
  const testStatus = coupons.testStatusByCode.get(coupon.couponCode)
  if (testStatus) return testStatus
  if (copy?.completedAt) return 'COMPLETED'
  // Redeemed coupons stay "REDEEMED" when they expire.
  if (copy?.redeemedAt) return 'REDEEMED'
  if (isExpired(coupon, copy)) return 'EXPIRED'
  if (coupon.isLocked) return 'LOCKED'
  if (coupon.unavailableReason) return 'UNAVAILABLE'
  if (copy) return 'CLAIMED'
  return claimCountOf(coupon) >= coupon.claimLimit ? 'FULLY_CLAIMED' : 'CLAIMABLE'
}

const isExpired = (coupon: ShopCoupon, copy?: CouponCopy): boolean =>
  Math.min(endTimeOf(coupon), copy?.expiresAt ?? Number.POSITIVE_INFINITY) <= Date.now()

/**
 * A referral coupon has two codes. For example, "VELMOR1001" (`discountCode`) opens it, and "FRIEND-VELMOR1001"
 * (`couponCode`) claims it.
 */
export const REFERRAL_PREFIX = 'FRIEND-'

/** Finds a coupon by its code, or by the referral code of another member. */
function resolveCode(buyer: Buyer, code: string): { coupon: ShopCoupon; discountCode: string | null } {
  const upperCaseCode = code.toUpperCase()
  const coupon = shopCoupons.find(
    ({ couponCode, couponType }) => couponCode === upperCaseCode && couponType !== 'REFERRAL',
  )
  if (coupon) return { coupon, discountCode: null }
  const friendCode = upperCaseCode.replace(REFERRAL_PREFIX, '')
  const friend = requireCoupon(people.profiles.find(({ memberId }) => invitationOf(memberId).couponCode === friendCode))
  if (friend.memberId === buyer.memberId) throw new RefusedCall('OWN_CODE')
  const referral = requireCoupon(shopCoupons.find(({ couponType }) => couponType === 'REFERRAL'))
  return { coupon: referral, discountCode: invitationOf(mainProfileOf(friend).memberId).couponCode }
}

/** Finds a coupon by its code. Also returns `copy` if the coupon is already in the buyer's account. */
export function couponFor(
  buyer: Buyer,
  code: string,
): { coupon: ShopCoupon; copy?: CouponCopy; discountCode: string | null } {
  const { coupon, discountCode } = resolveCode(buyer, code)
  const copies = copiesOf(buyer).filter(({ couponId }) => couponId === coupon.couponId)
  const copy = copies.find((candidate) => !candidate.completedAt && !isExpired(coupon, candidate)) ?? copies.at(-1)
  return { coupon, discountCode, ...(copy && { copy }) }
}

export function claim(buyer: Buyer, code: string): CouponCopy {
  const { coupon, copy, discountCode } = couponFor(buyer, code)
  const status = statusOf(coupon, copy)
  if (status in refusals) throw new RefusedCall(status as keyof typeof refusals)
  return giveCoupon(buyer, coupon, discountCode)
}

export function giveCoupon({ id }: Buyer, coupon: ShopCoupon, discountCode: string | null = null): CouponCopy {
  const copy = newCopy(newId(), id, coupon, Date.now(), discountCode)
  coupons.copies.push(copy)
  return copy
}

export function redeem(copy: CouponCopy): void {
  const coupon = couponWith(copy.couponId)
  const status = statusOf(coupon, copy)
  if (status !== 'CLAIMED') throw new RefusedCall(status, couponUnusable)
  if (coupon.discount) throw new RefusedCall('DISCOUNT_COUPON')
  const { validMinutesAfterRedeem } = coupon
  copy.redeemedAt = Date.now()
  if (validMinutesAfterRedeem !== undefined) copy.expiresAt = copy.redeemedAt + validMinutesAfterRedeem * MINUTE
}

export function complete(copy: CouponCopy): void {
  const coupon = couponWith(copy.couponId)
  if (copy.completedAt) throw new RefusedCall('COMPLETED')
  if (!copy.redeemedAt) throw new RefusedCall('NOT_REDEEMED', 'Please press “Use” first.')
  if (isExpired(coupon, copy)) throw new RefusedCall('EXPIRED')
  copy.completedAt = Date.now()
}

interface Line {
  readonly product: Product
  readonly quantity: number
}

/** Returns the discount, or a warning that says why the coupon does not apply. */
export function discountOf(copy: CouponCopy, lines: readonly Line[], buyer: Buyer) {
  const coupon = couponWith(copy.couponId)
  const { currency, rate } = shopTermsByRegion[buyer.location]
  const { percent, baht = 0, minTotal = 0, onlyFor } = coupon.discount ?? {}
  const totalOf = (selectedLines: readonly Line[]) =>
    selectedLines.reduce((sum, { product, quantity }) => sum + priceOf(product, buyer).price * quantity, 0)
  const eligibleTotal = totalOf(lines.filter(({ product }) => appliesTo(coupon, product)))
  const missingAmount = roundAmount(minTotal * rate - totalOf(lines))
  const missing = priceText(missingAmount, currency)
  const warning =
    statusOf(coupon, copy) !== 'CLAIMED'
      ? couponUnusable
      : eligibleTotal === 0 && onlyFor
        ? localized(`Only for ${onlyFor.name.EN}.`, `ใช้ได้เฉพาะ ${onlyFor.name.TH}`, `只適用於 ${onlyFor.name.zh_HK}。`)
        : missingAmount > 0
          ? localized(
              `Add products for ${missing.EN} more.`,
              `ซื้อเพิ่มอีก ${missing.TH} เพื่อใช้คูปองนี้`,
              `再購買 ${missing.zh_HK} 即可使用。`,
            )
          : null
  const discount = Math.min(eligibleTotal, percent ? (eligibleTotal * percent) / 100 : baht * rate)
  return {
    memberProfileCouponId: copy.mpcId,
    discount: warning ? null : roundAmount(discount),
    warningMessage: warning,
    discountCode: copy.discountCode ?? coupon.couponCode,
    isValid: warning === null,
    expiredAt: copy.expiresAt && new Date(copy.expiresAt).toISOString(),
    currency,
  }
}

function appliesTo({ discount }: ShopCoupon, { category, key }: Product): boolean {
  const { onlyFor } = discount ?? {}
  return onlyFor === undefined || onlyFor.category === category || onlyFor.key === key
}
