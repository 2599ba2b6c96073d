import { DioVelmorClient } from '../client'
import { type Infer, int, model, text } from '../fields'
import { type Reply, readReply } from '../reply'

/** How the code of a coupon came into the app. */
export type CouponApplyMethod =
  'DEEP_LINK' | 'MARKETPLACE_SCAN' | 'MARKETPLACE_CHECKOUT_TYPE' | 'MARKETPLACE_CHECKOUT_SCAN'

const appliedCoupon = model({ couponCode: text, memberProfileCouponId: int })
export type AppliedCoupon = Infer<typeof appliedCoupon>

export class MarketplaceCouponRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  /** `metadata` stands beside the code in the address of a printed coupon. */
  applyCoupon(
    couponCode: string,
    metadata: number | null,
    method: CouponApplyMethod,
  ): Promise<Reply<AppliedCoupon | null>> {
    return this.client.post('coupons/code/apply', { couponCode, metadata, method }).then(readReply(appliedCoupon))
  }
}
