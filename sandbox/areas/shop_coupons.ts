import { Hono } from 'hono'
import * as v from 'valibot'
import { bahtText, textIn } from '../data/localized'
import { couponUnusable } from '../data/refusals'
import { type ShopCoupon, shopCoupons } from '../data/shop/coupons'
import { shopTermsByRegion } from '../data/shop/terms'
import { bodyOf, RefusedCall, success } from '../replies'
import { changeEach, requireExisting } from '../world/changes'
import { type Buyer, buyerOf } from '../world/shop_buyers'
import { cartOf, changeCart, discountOnCart } from '../world/shop_carts'
import {
  type CouponCopy,
  claim,
  claimCountOf,
  complete,
  copiesOf,
  couponFor,
  coupons,
  couponWith,
  endTimeOf,
  ownCopy,
  REFERRAL_PREFIX,
  redeem,
  redeemCountOf,
  startTimeOf,
  statusOf,
} from '../world/shop_coupons'

const searchTypes = ['highlights', 'active', 'history'] as const
const page = { page: v.literal(1), limit: v.number() }
const code = v.object({ couponCode: v.string(), metadata: v.nullable(v.number()), method: v.string() })

export const calls = new Hono()
  .basePath('/api/coupons')
  .post('/search', async (c) => {
    const { type, limit } = await bodyOf(c, v.object({ type: v.picklist(searchTypes), ...page }))
    return success(c, couponsFor(buyerOf(c))[type]().slice(0, limit))
  })
  .post('/discount/search', async (c) => {
    await bodyOf(c, v.object(page))
    const buyer = buyerOf(c)
    const usable = copiesOf(buyer).filter(
      (copy) => isForCart(copy) && statusOf(couponWith(copy.couponId), copy) === 'CLAIMED',
    )
    const results = usable.map((copy) => ({
      coupon: couponRecord(buyer, couponWith(copy.couponId), copy),
      discount: discountOnCart(buyer, copy),
    }))
    return success(
      c,
      results.sort((a, b) => Number(b.discount.isValid) - Number(a.discount.isValid)),
    )
  })
  .post('/isSelected/update', async (c) => {
    const { mpcId, isSelected } = await bodyOf(c, v.object({ mpcId: v.number(), isSelected: v.boolean() }))
    const buyer = buyerOf(c)
    if (isSelected) selectCoupon(buyer, mpcId)
    else if (cartOf(buyer).mpcId === ownCopy(buyer, mpcId).mpcId) changeCart(buyer, { mpcId: null })
    return success(c)
  })
  .post('/discount/:id{\\d+}/use', (c) => {
    const buyer = buyerOf(c)
    const { isValid } = selectCoupon(buyer, Number(c.req.param('id')))
    return success(c, {
      status: 'SUCCESS',
      action: isValid ? 'GO_TO_CART' : 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG',
    })
  })
  .post('/code/apply', async (c) => {
    const { couponCode } = await bodyOf(c, code)
    const { mpcId, couponCode: applied } = applyCode(buyerOf(c), couponCode)
    return success(c, { couponCode: applied, memberProfileCouponId: mpcId })
  })
  .get('/v2/:id{\\d+}', (c) => success(c, copyRecord(buyerOf(c), ownCopy(buyerOf(c), Number(c.req.param('id'))))))
  .post('/v2/:id{\\d+}/redeem', (c) => {
    redeem(ownCopy(buyerOf(c), Number(c.req.param('id'))))
    return success(c)
  })
  .post('/v2/:id{\\d+}/complete', (c) => {
    complete(ownCopy(buyerOf(c), Number(c.req.param('id'))))
    return success(c)
  })
  .get('/v2/:id{\\d+}/validateStatus/:status', (c) => {
    checkStatus(ownCopy(buyerOf(c), Number(c.req.param('id'))), c.req.param('status'))
    return success(c)
  })
  .get('/:code', (c) => {
    const buyer = buyerOf(c)
    const { coupon, copy, discountCode } = couponFor(buyer, c.req.param('code'))
    return success(c, couponRecord(buyer, coupon, copy, copy?.discountCode ?? discountCode))
  })
  .post('/:code/claim', (c) => {
    const buyer = buyerOf(c)
    const code = c.req.param('code')
    if (code === couponFor(buyer, code).discountCode) throw new RefusedCall('INVALID_COUPON')
    claim(buyer, code)
    return success(c)
  })
  .post('/:code/redeem', (c) => {
    redeem(copyByCode(buyerOf(c), c.req.param('code')))
    return success(c)
  })
  .post('/:code/complete', (c) => {
    complete(copyByCode(buyerOf(c), c.req.param('code')))
    return success(c)
  })
  .get('/:code/validateStatus/:status', (c) => {
    checkStatus(copyByCode(buyerOf(c), c.req.param('code')), c.req.param('status'))
    return success(c)
  })

const isForCart = ({ couponId }: CouponCopy): boolean => couponWith(couponId).discount !== undefined

function couponsFor(buyer: Buyer) {
  const copies = copiesOf(buyer).map((copy) => ({ copy, coupon: couponWith(copy.couponId) }))
  const isPast = ({ copy, coupon }: (typeof copies)[number]) =>
    ['COMPLETED', 'EXPIRED'].includes(statusOf(coupon, copy)) ||
    (copy.redeemedAt !== null && copy.expiresAt !== null && copy.expiresAt <= Date.now())
  const offers = shopCoupons.filter(
    (coupon) =>
      !coupon.isUnlisted &&
      statusOf(coupon) !== 'EXPIRED' &&
      !copies.some(({ copy }) => copy.couponId === coupon.couponId),
  )
  const recordsOf = (list: typeof copies) => list.map(({ copy, coupon }) => couponRecord(buyer, coupon, copy))
  return {
    highlights: () =>
      shopCoupons
        .filter(({ isHighlight }) => isHighlight)
        .map(({ couponCode }) => {
          const { coupon, copy } = couponFor(buyer, couponCode)
          return couponRecord(buyer, coupon, copy)
        }),
    active: () => [
      ...recordsOf(copies.filter((item) => !isPast(item))).reverse(),
      ...offers.map((coupon) => couponRecord(buyer, coupon)),
    ],
    history: () => recordsOf(copies.filter(isPast)).reverse(),
  }
}

function applyCode(buyer: Buyer, code: string) {
  try {
    const { coupon, copy } = couponFor(buyer, code)
    const isUsable = copy && ['CLAIMED', 'REDEEMED'].includes(statusOf(coupon, copy))
    const { mpcId, discountCode } = isUsable ? copy : claim(buyer, code)
    return { mpcId, couponCode: discountCode ?? coupon.couponCode }
  } catch (error) {
    if (!(error instanceof RefusedCall)) throw error
    // The company's server adds "Error: " to the messages of this request, and the app removes it.
    throw new RefusedCall(error.code, `Error: ${error.messageIn(buyer.language)}`)
  }
}

function selectCoupon(buyer: Buyer, mpcId: number) {
  const copy = ownCopy(buyer, mpcId)
  if (!isForCart(copy)) throw new RefusedCall('NO_DISCOUNT')
  const status = statusOf(couponWith(copy.couponId), copy)
  if (status !== 'CLAIMED') throw new RefusedCall(status, couponUnusable)
  changeCart(buyer, { mpcId })
  return discountOnCart(buyer, copy)
}

function copyByCode(buyer: Buyer, couponCode: string): CouponCopy {
  const { copy } = couponFor(buyer, couponCode)
  if (copy) return copy
  throw new RefusedCall('NOT_CLAIMED')
}

function checkStatus(copy: CouponCopy, status: string): void {
  const isExpired = copy.expiresAt !== null && copy.expiresAt <= Date.now()
  if (isExpired) throw new RefusedCall('EXPIRED')
  if (statusOf(couponWith(copy.couponId), copy) === status) return
  throw new RefusedCall('STATUS_CHANGED', 'This coupon has changed in the meantime.')
}

const copyRecord = (buyer: Buyer, copy: CouponCopy) => couponRecord(buyer, couponWith(copy.couponId), copy)

function couponRecord(buyer: Buyer, coupon: ShopCoupon, copy?: CouponCopy, friendCode = copy?.discountCode ?? null) {
  const translate = (text: Parameters<typeof textIn>[1]) => textIn(buyer.language, text)
  const dateOf = (time: number | null | undefined) => (time == null ? null : new Date(time).toISOString())
  const { couponId, couponCode, couponType, picture, validHoursAfterClaim, validMinutesAfterRedeem } = coupon
  const pictureOf = (view: string) => `/cdn/coupons/${picture}${view}.svg`
  const { percent, baht } = coupon.discount ?? {}
  const rules = { shouldShow: true, shouldUseOptimize: false, optimizeValue: null, limit: coupon.claimLimit }
  return {
    couponType,
    couponId,
    couponCode: friendCode ? `${REFERRAL_PREFIX}${friendCode}` : couponCode,
    memberProfileCouponId: copy?.mpcId ?? null,
    discountCode: friendCode ?? (coupon.discount ? couponCode : null),
    usageCode: copy?.redeemedAt ? `${couponCode.slice(0, 2)}-${copy.mpcId}-${copy.redeemedAt % 1000}` : null,
    detail: {
      highlightName: translate(coupon.name),
      shortName: translate(coupon.name),
      fullName: translate(coupon.name),
      shortDescription: translate(coupon.shortDescription),
      description: translate(coupon.description),
      discountDescription: percent ? `-${percent}%` : baht ? translate(bahtText(-baht)) : null,
      conditions: coupon.conditions.map(translate),
      images: [pictureOf(''), pictureOf('-in-use')],
      thumbnail: pictureOf('-small'),
      partnerName: coupon.partner,
      partnerBranch: translate(coupon.branch),
      label: { color: coupon.label.color, text: translate(coupon.label.text) },
    },
    status: statusOf(coupon, copy),
    unAvailableReasons: coupon.unavailableReason ? translate(coupon.unavailableReason) : null,
    badge: coupon.isHighlight ? 'HIGHLIGHT' : null,
    label: translate(coupon.label.text),
    availableTimeSlots: coupon.discount ? [] : [{ start: '10:00', end: '20:00' }],
    startedAt: dateOf(startTimeOf(coupon)),
    couponExpiredAt: dateOf(endTimeOf(coupon)),
    claimedCount: claimCountOf(coupon),
    redeemedCount: redeemCountOf(coupon),
    currency: shopTermsByRegion[buyer.location].currency,
    profileCouponExpiredAt: dateOf(copy?.expiresAt),
    metadata: {
      claim: { ...rules, expiredInHours: validHoursAfterClaim ?? null, showCountdownAfterHours: 24 },
      redeem: { ...rules, expiredInMins: validMinutesAfterRedeem ?? null },
    },
    user: {
      redeemedCount: copy?.redeemedAt ? 1 : 0,
      profileRedeemLimit: 1,
      claimedAt: dateOf(copy?.claimedAt),
      completedAt: dateOf(copy?.completedAt),
    },
  }
}

export const changes = {
  /** Sets the status of coupons, for example `{ WELCOME100: 'FULLY_CLAIMED' }`. An empty text resets the status. */
  couponStatus: changeEach(v.string(), (couponCode, status) => {
    requireExisting(
      shopCoupons.find((coupon) => coupon.couponCode === couponCode),
      couponCode,
    )
    coupons.testStatusByCode.set(couponCode, status)
  }),
  /** Seconds until claimed coupons expire, for example `{ WELCOME100: 60 }`. */
  couponEndsIn: changeEach(v.number(), (couponCode, seconds) => {
    for (const copy of coupons.copies) {
      if (couponWith(copy.couponId).couponCode === couponCode) copy.expiresAt = Date.now() + seconds * 1000
    }
  }),
}
