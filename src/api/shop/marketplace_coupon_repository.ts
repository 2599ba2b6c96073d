import { DioVelmorClient } from '../client'
import { type Infer, int, model, text } from '../fields'
import { type Path, path } from '../path'
import { readableOf } from '../readable_fields'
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

/** How the code of a coupon came into the app. */
export type CouponApplyMethod =
  'DEEP_LINK' | 'MARKETPLACE_SCAN' | 'MARKETPLACE_CHECKOUT_TYPE' | 'MARKETPLACE_CHECKOUT_SCAN'

/** Those on the shop's first page, those that the member can use, and those that are used up. */
type CouponSearchType = 'highlights' | 'active' | 'history'

/**
 * Which coupon is meant: the member's own copy where its id is known, since a member can have two copies of one coupon;
 * else the one with this code.
 */
export interface CouponName {
  readonly couponCode?: string | null
  readonly mpcId?: number | null
}

const appliedCoupon = model({ couponCode: text, memberProfileCouponId: int })
type AppliedCoupon = Infer<typeof appliedCoupon>

export class MarketplaceCouponRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  getCoupons(type: CouponSearchType): Promise<Reply<readonly CouponData[]>> {
    const limit = type === 'highlights' ? 10 : 100
    return this.client.post('coupons/search', { type, page: 1, limit }).then(readReply(readableOf(couponData)))
  }

  getCoupon(coupon: CouponName): Promise<Reply<CouponData | null>> {
    return this.client.get(pathOf(coupon)).then(readReply(couponData))
  }

  /** The member gets a copy of the coupon. */
  claimCoupon(couponCode: string): Promise<Reply<null>> {
    return this.client.post(path`coupons/${couponCode}/claim`).then(readOutcome)
  }

  /** From now on the coupon can be used at the counter, often for some minutes only. */
  redeemCoupon(coupon: CouponName): Promise<Reply<null>> {
    return this.client.post(path`${pathOf(coupon)}/redeem`).then(readOutcome)
  }

  /** Whether the coupon is still in the state that the app shows. */
  validateCoupon(coupon: CouponName, status: CouponStatus): Promise<Reply<null>> {
    return this.client.get(path`${pathOf(coupon)}/validateStatus/${status}`).then(readOutcome)
  }

  /** The staff has given what the coupon is for. When this throws, nobody knows yet whether it is used up. */
  completeCoupon(coupon: CouponName): Promise<Reply<null>> {
    return this.client.post(path`${pathOf(coupon)}/complete`).then(readOutcome)
  }

  /** Puts a code from outside among the member's coupons. `metadata` stands beside it in the address of a printed one. */
  applyCoupon(
    couponCode: string,
    metadata: number | null,
    method: CouponApplyMethod,
  ): Promise<Reply<AppliedCoupon | null>> {
    return this.client.post('coupons/code/apply', { couponCode, metadata, method }).then(readReply(appliedCoupon))
  }

  /** The coupons that take something off a cart, and what they would take off this one. */
  getDiscountCoupons(): Promise<Reply<readonly DiscountCouponData[]>> {
    const call = this.client.post('coupons/discount/search', { page: 1, limit: 100 })
    return call.then(readReply(readableOf(discountCouponData)))
  }

  /** The cart costs less from now on. */
  selectDiscountCoupon(mpcId: number): Promise<Reply<null>> {
    return this.client.post('coupons/isSelected/update', { mpcId, isSelected: true }).then(readOutcome)
  }

  unselectDiscountCoupon(mpcId: number): Promise<Reply<null>> {
    return this.client.post('coupons/isSelected/update', { mpcId, isSelected: false }).then(readOutcome)
  }

  /** Takes a discount into use from its own page. */
  useDiscountCoupon(mpcId: number): Promise<Reply<UseDiscountCouponData | null>> {
    return this.client.post(path`coupons/discount/${mpcId}/use`).then(readReply(useDiscountCouponData))
  }
}

const pathOf = ({ couponCode, mpcId }: CouponName): Path =>
  mpcId == null ? path`coupons/${couponCode ?? ''}` : path`coupons/v2/${mpcId}`
