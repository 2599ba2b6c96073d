import { Hono } from 'hono'
import * as v from 'valibot'
import { bodyOf, RefusedCall, success } from '../replies'
import { callerOf } from '../world/accounts'
import { partOfWorld } from '../world/parts'

const profileId = v.nullable(v.number())
const wholeNumber = v.pipe(v.number(), v.integer(), v.minValue(1))
const cart = v.object({
  profileId,
  cartDetail: v.array(v.object({ product_id: wholeNumber, quantity: wholeNumber })),
})

/** Codes that the shop hands out on cards and in mails. */
const coupons = ['WELCOME100', 'FRIENDS15']

const shop = partOfWorld(() => ({
  /** What lies in the cart, by profile; null for guests. */
  carts: new Map<number | null, readonly { readonly product_id: number; readonly quantity: number }[]>(),
}))

/** Cart and coupons of the shop. Each profile has a cart; guests share one. */
export const calls = new Hono()
  .post('/api/marketplace/cart/getCartTotalItems', async (c) => {
    callerOf(c)
    const body = await bodyOf(c, v.object({ profileId }))
    return success(c, { items: shop.carts.get(body.profileId)?.length ?? 0 })
  })
  .patch('/api/marketplace/cart/items', async (c) => {
    callerOf(c)
    const { profileId, cartDetail } = await bodyOf(c, cart)
    shop.carts.set(profileId, cartDetail)
    return success(c, { items: cartDetail.length })
  })
  .post('/api/coupons/code/apply', async (c) => {
    callerOf(c)
    const code = v.object({ couponCode: v.string(), metadata: v.nullable(v.number()), method: v.string() })
    const { couponCode } = await bodyOf(c, code)
    if (!coupons.includes(couponCode)) throw new RefusedCall('INVALID_COUPON', 'Error: This coupon does not exist.')
    return success(c, { couponCode, memberProfileCouponId: 7000 + coupons.indexOf(couponCode) })
  })
