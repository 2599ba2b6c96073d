import { accepted } from '../../../api/load_and_send'
import { sendOrCheck } from '../../../api/lost_response'
import type { Reply } from '../../../api/reply'
import type { CouponData, CouponStatus } from '../../../api/shop/coupon'
import type { CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'

export async function fetchCoupon(
  coupons: MarketplaceCouponRepository,
  reference: CouponReference,
): Promise<CouponData> {
  const coupon = accepted(await coupons.getCoupon(reference))
  if (!coupon || (coupon.couponId === null && coupon.couponCode === null)) throw new Error('The response has no coupon')
  return coupon
}

/** If the request fails, checks whether the server has changed the status anyway. */
export const changeStatus = (
  status: CouponStatus,
  send: () => Promise<Reply<null>>,
  fetch: () => Promise<CouponData>,
): Promise<void> => sendOrCheck(send, async () => (await fetch()).status === status)
