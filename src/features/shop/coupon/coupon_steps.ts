import { accepted } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import type { Reply } from '../../../api/reply'
import type { CouponData, CouponStatus } from '../../../api/shop/coupon'
import type { CouponName, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'

export async function fetchCoupon(coupons: MarketplaceCouponRepository, name: CouponName): Promise<CouponData> {
  const coupon = accepted(await coupons.getCoupon(name))
  if (!coupon || Object.values(coupon).every((value) => value === null)) throw new Error('there is no coupon')
  return coupon
}

/** Takes a coupon to its next status. Where no answer comes, the coupon itself says whether it got there. */
export async function takeTo(
  status: CouponStatus,
  step: () => Promise<Reply<null>>,
  fetch: () => Promise<CouponData>,
): Promise<void> {
  try {
    accepted(await step())
  } catch (error) {
    const isThere = async () => (await fetch()).status === status || null
    if (!(await findAfterAll(error, isThere))) throw error
  }
}
