import { localized } from '../data/localized'
import { couponIsOver, refusals } from '../data/refusals'
import { firstCopies, type ShopCoupon, shopCoupons } from '../data/shop/coupons'
import { termsOfShop } from '../data/shop/currencies'
import type { Product } from '../data/shop/product'
import { RefusedCall } from '../replies'
import { invitationOf } from './coins'
import { newId, partOfWorld } from './parts'
import { mainProfileOf, people } from './profiles'
import type { Buyer } from './shop_buyers'
import { priceOf, rounded } from './shop_catalogue'

/** A coupon that somebody has. */
export interface Copy {
  readonly mpcId: number
  readonly buyer: Buyer['id']
  readonly couponId: number
  /** Of a referral: the code of the friend. */
  readonly discountCode: string | null
  readonly claimedAt: number
  redeemedAt: number | null
  completedAt: number | null
  /** Its end, when it is another one than that of the coupon. */
  expiresAt: number | null
}

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

export const coupons = partOfWorld(() => ({
  firstDay: Date.now(),
  copies: copiesOfFirstDay(),
  /** By code: what is said of a coupon in place of the truth. */
  statuses: new Map<string, string>(),
}))

function copiesOfFirstDay(): Copy[] {
  const ago = (hours: number) => Date.now() - hours * HOUR
  return firstCopies.map((copy) => ({
    ...newCopy(copy.mpcId, copy.buyer, couponWith(copy.couponId), ago(copy.claimed)),
    redeemedAt: 'redeemed' in copy ? ago(copy.redeemed) : null,
    completedAt: 'completed' in copy ? ago(copy.completed) : null,
  }))
}

function newCopy(
  mpcId: number,
  buyer: Buyer['id'],
  { couponId, hoursAfterClaim }: ShopCoupon,
  claimedAt: number,
  discountCode: string | null = null,
): Copy {
  const expiresAt = hoursAfterClaim === undefined ? null : claimedAt + hoursAfterClaim * HOUR
  return { mpcId, buyer, couponId, discountCode, claimedAt, redeemedAt: null, completedAt: null, expiresAt }
}

export function couponWith(id: number): ShopCoupon {
  return found(shopCoupons.find(({ couponId }) => couponId === id))
}

function found<Thing>(coupon: Thing | undefined): Thing {
  if (coupon !== undefined) return coupon
  throw new RefusedCall('INVALID_COUPON')
}

export const copiesOf = ({ id }: Buyer): Copy[] => coupons.copies.filter(({ buyer }) => buyer === id)

export function ownCopy(buyer: Buyer, wanted: number): Copy {
  return found(copiesOf(buyer).find(({ mpcId }) => mpcId === wanted))
}

export const startOf = ({ days: [first] }: ShopCoupon): number => coupons.firstDay + first * DAY
export const endOf = ({ days: [, last] }: ShopCoupon): number => coupons.firstDay + last * DAY

/** How many have been claimed by everybody. */
export const claimedOf = ({ couponId, claimed }: ShopCoupon): number =>
  claimed + coupons.copies.filter((copy) => copy.couponId === couponId).length

export const redeemedOf = ({ couponId }: ShopCoupon): number =>
  coupons.copies.filter((copy) => copy.couponId === couponId && copy.redeemedAt !== null).length

export function statusOf(coupon: ShopCoupon, copy?: Copy): string {
  const wanted = coupons.statuses.get(coupon.couponCode)
  if (wanted) return wanted
  if (copy?.completedAt) return 'COMPLETED'
  // It stays so when its time has run out.
  if (copy?.redeemedAt) return 'REDEEMED'
  if (isOver(coupon, copy)) return 'EXPIRED'
  if (coupon.isLocked) return 'LOCKED'
  if (coupon.pause) return 'UNAVAILABLE'
  if (copy) return 'CLAIMED'
  return claimedOf(coupon) >= coupon.claimLimit ? 'FULLY_CLAIMED' : 'CLAIMABLE'
}

const isOver = (coupon: ShopCoupon, copy?: Copy): boolean =>
  Math.min(endOf(coupon), copy?.expiresAt ?? Number.POSITIVE_INFINITY) <= Date.now()

/** What stands behind a code: a coupon, or an invitation of somebody else. */
function behindCode(buyer: Buyer, code: string): { coupon: ShopCoupon; discountCode: string | null } {
  const wanted = code.toUpperCase()
  const coupon = shopCoupons.find(({ couponCode, couponType }) => couponCode === wanted && couponType !== 'REFERRAL')
  if (coupon) return { coupon, discountCode: null }
  const friend = found(people.profiles.find(({ memberId }) => invitationOf(memberId).couponCode === wanted))
  if (friend.memberId === buyer.memberId) throw new RefusedCall('OWN_CODE')
  const referral = found(shopCoupons.find(({ couponType }) => couponType === 'REFERRAL'))
  return { coupon: referral, discountCode: invitationOf(mainProfileOf(friend).memberId).couponCode }
}

/** The coupon behind a code, with the copy of the buyer that is of most use. */
export function couponFor(
  buyer: Buyer,
  code: string,
): { coupon: ShopCoupon; copy?: Copy; discountCode: string | null } {
  const { coupon, discountCode } = behindCode(buyer, code)
  const copies = copiesOf(buyer).filter(({ couponId }) => couponId === coupon.couponId)
  const copy = copies.find((one) => !one.completedAt && !isOver(coupon, one)) ?? copies.at(-1)
  return { coupon, discountCode, ...(copy && { copy }) }
}

/** The buyer has the coupon from now on. */
export function claim(buyer: Buyer, code: string): Copy {
  const { coupon, copy, discountCode } = couponFor(buyer, code)
  const status = statusOf(coupon, copy)
  if (status in refusals) throw new RefusedCall(status as keyof typeof refusals)
  return give(buyer, coupon, discountCode)
}

export function give({ id }: Buyer, coupon: ShopCoupon, discountCode: string | null = null): Copy {
  const copy = newCopy(newId(), id, coupon, Date.now(), discountCode)
  coupons.copies.push(copy)
  return copy
}

/** The time at the counter begins. */
export function redeem(copy: Copy): void {
  const coupon = couponWith(copy.couponId)
  const status = statusOf(coupon, copy)
  if (status !== 'CLAIMED') throw new RefusedCall(status, couponIsOver)
  if (coupon.discount) throw new RefusedCall('DISCOUNT_COUPON')
  const { minutesAfterRedeem } = coupon
  copy.redeemedAt = Date.now()
  if (minutesAfterRedeem !== undefined) copy.expiresAt = copy.redeemedAt + minutesAfterRedeem * MINUTE
}

/** The staff has given what it is for. */
export function complete(copy: Copy): void {
  const coupon = couponWith(copy.couponId)
  if (copy.completedAt) throw new RefusedCall('COMPLETED')
  if (!copy.redeemedAt) throw new RefusedCall('NOT_REDEEMED', 'Please press “Use” first.')
  if (isOver(coupon, copy)) throw new RefusedCall('EXPIRED')
  copy.completedAt = Date.now()
}

interface Line {
  readonly product: Product
  readonly quantity: number
}

/** What a copy takes off these products, and why it does not. */
export function discountOf(copy: Copy, lines: readonly Line[], buyer: Buyer) {
  const coupon = couponWith(copy.couponId)
  const { currency, rate } = termsOfShop[buyer.location]
  const { percent, baht = 0, from = 0, only } = coupon.discount ?? {}
  const worthOf = (some: readonly Line[]) =>
    some.reduce((sum, { product, quantity }) => sum + priceOf(product, buyer).price * quantity, 0)
  const worth = worthOf(lines.filter(({ product }) => fits(coupon, product)))
  const missing = rounded(from * rate - worthOf(lines))
  const warning =
    statusOf(coupon, copy) !== 'CLAIMED'
      ? couponIsOver
      : worth === 0 && only
        ? localized(`Only for ${only.name.EN}.`, `ใช้ได้เฉพาะ${only.name.TH}`, `只適用於${only.name.zh_HK}。`)
        : missing > 0
          ? localized(
              `Add products for ${missing} ${currency} more.`,
              `ซื้อเพิ่มอีก ${missing} ${currency} เพื่อใช้คูปองนี้`,
              `再購買 ${missing} ${currency} 即可使用。`,
            )
          : null
  const discount = Math.min(worth, percent ? (worth * percent) / 100 : baht * rate)
  return {
    memberProfileCouponId: copy.mpcId,
    discount: warning ? null : rounded(discount),
    warningMessage: warning,
    discountCode: copy.discountCode ?? coupon.couponCode,
    isValid: warning === null,
    expiredAt: copy.expiresAt && new Date(copy.expiresAt).toISOString(),
    currency,
  }
}

function fits({ discount }: ShopCoupon, { category, key }: Product): boolean {
  const { only } = discount ?? {}
  return only === undefined || only.category === category || only.key === key
}
