import { Hono } from 'hono'
import * as v from 'valibot'
import { textIn } from '../data/localized'
import { couponIsOver } from '../data/refusals'
import { type ShopCoupon, shopCoupons } from '../data/shop/coupons'
import { termsOfShop } from '../data/shop/currencies'
import { bodyOf, RefusedCall, success } from '../replies'
import { changeEach, existing } from '../world/changes'
import { type Buyer, buyerOf } from '../world/shop_buyers'
import { cartOf, changeCart, discountOnCart } from '../world/shop_carts'
import {
  type Copy,
  claim,
  claimedOf,
  complete,
  copiesOf,
  couponFor,
  coupons,
  couponWith,
  endOf,
  ownCopy,
  redeem,
  redeemedOf,
  startOf,
  statusOf,
} from '../world/shop_coupons'

const searchTypes = ['highlights', 'active', 'history'] as const
const page = { page: v.literal(1), limit: v.number() }
const code = v.object({ couponCode: v.string(), metadata: v.nullable(v.number()), method: v.string() })

/** Coupons for the cart and for the counters of partners. */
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
    const found = usable.map((copy) => ({
      coupon: record(buyer, couponWith(copy.couponId), copy),
      discount: discountOnCart(buyer, copy),
    }))
    return success(
      c,
      found.sort((a, b) => Number(b.discount.isValid) - Number(a.discount.isValid)),
    )
  })
  .post('/isSelected/update', async (c) => {
    const { mpcId, isSelected } = await bodyOf(c, v.object({ mpcId: v.number(), isSelected: v.boolean() }))
    const buyer = buyerOf(c)
    if (isSelected) choose(buyer, mpcId)
    else if (cartOf(buyer).mpcId === ownCopy(buyer, mpcId).mpcId) changeCart(buyer, { mpcId: null })
    return success(c)
  })
  .post('/discount/:id{\\d+}/use', (c) => {
    const buyer = buyerOf(c)
    const { isValid } = choose(buyer, Number(c.req.param('id')))
    return success(c, {
      status: 'SUCCESS',
      action: isValid ? 'GO_TO_CART' : 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG',
    })
  })
  .post('/code/apply', async (c) => {
    const { couponCode } = await bodyOf(c, code)
    const { mpcId, couponCode: applied } = apply(buyerOf(c), couponCode)
    return success(c, { couponCode: applied, memberProfileCouponId: mpcId })
  })
  .get('/v2/:id{\\d+}', (c) => success(c, recordOf(buyerOf(c), ownCopy(buyerOf(c), Number(c.req.param('id'))))))
  .post('/v2/:id{\\d+}/redeem', (c) => {
    redeem(ownCopy(buyerOf(c), Number(c.req.param('id'))))
    return success(c)
  })
  .post('/v2/:id{\\d+}/complete', (c) => {
    complete(ownCopy(buyerOf(c), Number(c.req.param('id'))))
    return success(c)
  })
  .get('/v2/:id{\\d+}/validateStatus/:status', (c) => {
    validate(ownCopy(buyerOf(c), Number(c.req.param('id'))), c.req.param('status'))
    return success(c)
  })
  .get('/:code', (c) => {
    const buyer = buyerOf(c)
    const { coupon, copy, discountCode } = couponFor(buyer, c.req.param('code'))
    return success(c, copy ? recordOf(buyer, copy) : { ...record(buyer, coupon), discountCode })
  })
  .post('/:code/claim', (c) => {
    claim(buyerOf(c), c.req.param('code'))
    return success(c)
  })
  .post('/:code/redeem', (c) => {
    redeem(copyBehind(buyerOf(c), c.req.param('code')))
    return success(c)
  })
  .post('/:code/complete', (c) => {
    complete(copyBehind(buyerOf(c), c.req.param('code')))
    return success(c)
  })
  .get('/:code/validateStatus/:status', (c) => {
    validate(copyBehind(buyerOf(c), c.req.param('code')), c.req.param('status'))
    return success(c)
  })

const isForCart = ({ couponId }: Copy): boolean => couponWith(couponId).discount !== undefined

/** Each list, with what is of most use first. */
function couponsFor(buyer: Buyer) {
  const copies = copiesOf(buyer).map((copy) => ({ copy, coupon: couponWith(copy.couponId) }))
  const isPast = ({ copy, coupon }: (typeof copies)[number]) =>
    ['COMPLETED', 'EXPIRED'].includes(statusOf(coupon, copy)) ||
    (copy.redeemedAt !== null && copy.expiresAt !== null && copy.expiresAt <= Date.now())
  const offers = shopCoupons.filter(
    (coupon) =>
      !coupon.isSecret &&
      statusOf(coupon) !== 'EXPIRED' &&
      !copies.some(({ copy }) => copy.couponId === coupon.couponId),
  )
  const own = (some: typeof copies) => some.map(({ copy, coupon }) => record(buyer, coupon, copy))
  return {
    highlights: () =>
      shopCoupons
        .filter(({ isHighlight }) => isHighlight)
        .map(({ couponCode }) => {
          const { coupon, copy } = couponFor(buyer, couponCode)
          return record(buyer, coupon, copy)
        }),
    active: () => [
      ...own(copies.filter((one) => !isPast(one))).reverse(),
      ...offers.map((coupon) => record(buyer, coupon)),
    ],
    history: () => own(copies.filter(isPast)).reverse(),
  }
}

/** Puts a code from outside among the coupons of the buyer. */
function apply(buyer: Buyer, code: string) {
  try {
    const { coupon, copy } = couponFor(buyer, code)
    const isThere = copy && ['CLAIMED', 'REDEEMED'].includes(statusOf(coupon, copy))
    const { mpcId, discountCode } = isThere ? copy : claim(buyer, code)
    return { mpcId, couponCode: discountCode ?? coupon.couponCode }
  } catch (error) {
    if (!(error instanceof RefusedCall)) throw error
    // This call alone begins its refusals so.
    throw new RefusedCall(error.code, `Error: ${error.messageIn(buyer.language)}`)
  }
}

function choose(buyer: Buyer, mpcId: number) {
  const copy = ownCopy(buyer, mpcId)
  if (!isForCart(copy)) throw new RefusedCall('NO_DISCOUNT')
  const status = statusOf(couponWith(copy.couponId), copy)
  if (status !== 'CLAIMED') throw new RefusedCall(status, couponIsOver)
  changeCart(buyer, { mpcId })
  return discountOnCart(buyer, copy)
}

function copyBehind(buyer: Buyer, couponCode: string): Copy {
  const { copy } = couponFor(buyer, couponCode)
  if (copy) return copy
  throw new RefusedCall('NOT_CLAIMED')
}

function validate(copy: Copy, status: string): void {
  const isOver = copy.expiresAt !== null && copy.expiresAt <= Date.now()
  if (isOver) throw new RefusedCall('EXPIRED')
  if (statusOf(couponWith(copy.couponId), copy) === status) return
  throw new RefusedCall('STATUS_CHANGED', 'This coupon has changed in the meantime.')
}

const recordOf = (buyer: Buyer, copy: Copy) => record(buyer, couponWith(copy.couponId), copy)

/** A coupon as the app gets it, in the language of the buyer. */
function record(buyer: Buyer, coupon: ShopCoupon, copy?: Copy) {
  const say = (text: Parameters<typeof textIn>[1]) => textIn(buyer.language, text)
  const dateOf = (time: number | null | undefined) => (time == null ? null : new Date(time).toISOString())
  const { couponId, couponCode, couponType, picture, hoursAfterClaim, minutesAfterRedeem } = coupon
  const pictureOf = (view: string) => `/cdn/coupons/${picture}${view}.svg`
  const { percent, baht } = coupon.discount ?? {}
  const rules = { shouldShow: true, shouldUseOptimize: false, optimizeValue: null, limit: coupon.claimLimit }
  return {
    couponType,
    couponId,
    couponCode,
    memberProfileCouponId: copy?.mpcId ?? null,
    discountCode: copy?.discountCode ?? (coupon.discount ? couponCode : null),
    usageCode: copy?.redeemedAt ? `${couponCode.slice(0, 2)}-${copy.mpcId}-${copy.redeemedAt % 1000}` : null,
    detail: {
      highlightName: say(coupon.name),
      shortName: say(coupon.name),
      fullName: say(coupon.name),
      shortDescription: say(coupon.short),
      description: say(coupon.description),
      discountDescription: percent ? `-${percent}%` : baht ? `-฿ ${baht.toLocaleString('en')}` : null,
      conditions: coupon.conditions.map(say),
      images: [pictureOf(''), pictureOf('-in-use')],
      thumbnail: pictureOf('-small'),
      partnerName: coupon.partner,
      partnerBranch: say(coupon.branch),
      label: { color: coupon.label.color, text: say(coupon.label.text) },
    },
    status: statusOf(coupon, copy),
    unAvailableReasons: coupon.pause ? say(coupon.pause) : null,
    badge: coupon.isHighlight ? 'HIGHLIGHT' : null,
    label: say(coupon.label.text),
    availableTimeSlots: coupon.discount ? [] : [{ start: '10:00', end: '20:00' }],
    startedAt: dateOf(startOf(coupon)),
    couponExpiredAt: dateOf(endOf(coupon)),
    claimedCount: claimedOf(coupon),
    redeemedCount: redeemedOf(coupon),
    currency: termsOfShop[buyer.location].currency,
    profileCouponExpiredAt: dateOf(copy?.expiresAt),
    metadata: {
      claim: { ...rules, expiredInHours: hoursAfterClaim ?? null, showCountdownAfterHours: 24 },
      redeem: { ...rules, expiredInMins: minutesAfterRedeem ?? null },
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
  /** What the servers say of a coupon, by its code: FULLY_CLAIMED, FULLY_REDEEMED, LOCKED … */
  couponStatus: changeEach(v.string(), (couponCode, status) => {
    existing(
      shopCoupons.find((coupon) => coupon.couponCode === couponCode),
      couponCode,
    )
    coupons.statuses.set(couponCode, status)
  }),
  /** The copies of a coupon that people have run out in so many seconds, by its code. */
  couponEndsIn: changeEach(v.number(), (couponCode, seconds) => {
    for (const copy of coupons.copies) {
      if (couponWith(copy.couponId).couponCode === couponCode) copy.expiresAt = Date.now() + seconds * 1000
    }
  }),
}
