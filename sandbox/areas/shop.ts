import { Hono } from 'hono'
import * as v from 'valibot'
import { type Area, bodyOf, callerOf, Refusal, success } from '../replies'

const profileId = v.nullable(v.number())
const wholeNumber = v.pipe(v.number(), v.integer(), v.minValue(1))
const cart = v.object({
  profileId,
  cartDetail: v.array(v.object({ product_id: wholeNumber, quantity: wholeNumber })),
})

/** Codes that the shop hands out on cards and in mails. */
const coupons = ['WELCOME100', 'FRIENDS15']

/** Cart and coupons of the shop. Each profile has a cart; guests share one. */
export const shopArea: Area = (world) =>
  new Hono()
    .post('/api/marketplace/cart/getCartTotalItems', async (c) => {
      callerOf(world, c)
      const body = await bodyOf(c, v.object({ profileId }))
      return success(c, { items: world.carts.get(body.profileId)?.length ?? 0 })
    })
    .patch('/api/marketplace/cart/items', async (c) => {
      callerOf(world, c)
      const { profileId, cartDetail } = await bodyOf(c, cart)
      world.carts.set(profileId, cartDetail)
      return success(c, { items: cartDetail.length })
    })
    .post('/api/coupons/code/apply', async (c) => {
      callerOf(world, c)
      const code = v.object({ couponCode: v.string(), metadata: v.nullable(v.number()), method: v.string() })
      const { couponCode } = await bodyOf(c, code)
      if (!coupons.includes(couponCode)) throw new Refusal('INVALID_COUPON', 'Error: This coupon does not exist.')
      return success(c, { couponCode, memberProfileCouponId: 7000 + coupons.indexOf(couponCode) })
    })
