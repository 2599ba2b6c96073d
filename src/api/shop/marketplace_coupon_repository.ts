import { DioVelmorClient } from '../client'
import { type Infer, int, model, text } from '../fields'
import { type Path, path } from '../path'
import { listOfReadable } from '../readable_fields'
import { type Reply, readOutcome, readReply } from '../reply'
import {
  type CouponData,
  type CouponStatus,
  couponData,
  type DiscountCouponData,
  discountCouponData,
  type UseDiscountCouponData,
  useDiscountCouponData,
} from './coupon'

export type CouponApplyMethod =
  'DEEP_LINK' | 'MARKETPLACE_SCAN' | 'MARKETPLACE_CHECKOUT_TYPE' | 'MARKETPLACE_CHECKOUT_SCAN'

/**
 * Lists of coupons:
 * - "highlights": coupons on the shop's home page.
 * - "active": coupons that the member can claim or use.
 * - "history": used and expired coupons.
 */
type CouponSearchType = 'highlights' | 'active' | 'history'

/**
 * `mpcId` is the `memberProfileCouponId`. Prefer it, because a member can have two coupons with the same `couponCode`.
 */
export interface CouponReference {
  readonly couponCode?: string | null
  readonly mpcId?: number | null
}

const appliedCoupon = model({ couponCode: text, memberProfileCouponId: int })
type AppliedCoupon = Infer<typeof appliedCoupon>

export class MarketplaceCouponRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getCoupons(type: CouponSearchType): Promise<Reply<readonly CouponData[]>> {
    const limit = type === 'highlights' ? 10 : 100
    return this.client.post('coupons/search', { type, page: 1, limit }).then(readReply(listOfReadable(couponData)))
  }

  getCoupon(coupon: CouponReference): Promise<Reply<CouponData | null>> {
    return this.client.get(pathOf(coupon)).then(readReply(couponData))
  }

  claimCoupon(couponCode: string): Promise<Reply<null>> {
    return this.client.post(path`coupons/${couponCode}/claim`).then(readOutcome)
  }

  /** Many coupons expire a few minutes after this request. */
  redeemCoupon(coupon: CouponReference): Promise<Reply<null>> {
    return this.client.post(path`${pathOf(coupon)}/redeem`).then(readOutcome)
  }

  /** `isSuccess` in the reply is true if the coupon has this `status`. */
  validateCoupon(coupon: CouponReference, status: CouponStatus): Promise<Reply<null>> {
    return this.client.get(path`${pathOf(coupon)}/validateStatus/${status}`).then(readOutcome)
  }

  /** Marks the coupon as used. */
  completeCoupon(coupon: CouponReference): Promise<Reply<null>> {
    return this.client.post(path`${pathOf(coupon)}/complete`).then(readOutcome)
  }

  /** Adds the coupon to the member's coupons. `metadata` comes from a scanned QR code. */
  applyCoupon(
    couponCode: string,
    metadata: number | null,
    method: CouponApplyMethod,
  ): Promise<Reply<AppliedCoupon | null>> {
    return this.client.post('coupons/code/apply', { couponCode, metadata, method }).then(readReply(appliedCoupon))
  }

  getDiscountCoupons(): Promise<Reply<readonly DiscountCouponData[]>> {
    const response = this.client.post('coupons/discount/search', { page: 1, limit: 100 })
    return response.then(readReply(listOfReadable(discountCouponData)))
  }

  /** Applies the coupon to the cart. */
  selectDiscountCoupon(mpcId: number): Promise<Reply<null>> {
    return this.client.post('coupons/isSelected/update', { mpcId, isSelected: true }).then(readOutcome)
  }

  unselectDiscountCoupon(mpcId: number): Promise<Reply<null>> {
    return this.client.post('coupons/isSelected/update', { mpcId, isSelected: false }).then(readOutcome)
  }

  /** Applies the coupon to the cart. `action` in the reply is the next step, such as opening the cart. */
  useDiscountCoupon(mpcId: number): Promise<Reply<UseDiscountCouponData | null>> {
    return this.client.post(path`coupons/discount/${mpcId}/use`).then(readReply(useDiscountCouponData))
  }
}

const pathOf = ({ couponCode, mpcId }: CouponReference): Path =>
  mpcId == null ? path`coupons/${couponCode ?? ''}` : path`coupons/v2/${mpcId}`
