import type { CareCouponValidateData, CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { type CareOrder, CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import type { Reply } from '../../../api/reply'
import { userRepository } from '../../../session/user_repository'
import type { CarePlan } from './subscription_steps'

export type PriceData = CareCouponValidateData & {
  /** Only set for an immediate upgrade. */
  readonly quote?: CareSubscriptionUpgradeData
}

export type PriceRequest = (couponCode: string | null) => Promise<Reply<PriceData | null>>

/** Requests the price of a new subscription, or of a change that starts with the next bill. */
export function subscriptionPriceRequest(
  { profileId }: CareMemberProfile,
  { carePackage, cycle }: CarePlan,
  subscriptions = new CareSubscriptionRepository(),
): PriceRequest {
  return async (couponCode) => {
    if (profileId === null) throw new Error('The recipient has no id')
    return subscriptions.validateCoupon({ couponCode, carePackage, cycle, profileId })
  }
}

export interface PlanChange {
  readonly profile: CareMemberProfile
  readonly plan: CarePlan
  readonly shippingAddress: CareShippingAddress
}

/** Requests the price of an immediate upgrade. The server creates a new bill for each request. */
export function upgradePriceRequest(
  change: PlanChange,
  subscriptions = new CareSubscriptionRepository(),
): PriceRequest {
  return async (couponCode) => {
    const reply = await orderChange(change, couponCode, subscriptions)
    return { ...reply, data: reply.data && toPriceData(reply.data) }
  }
}

/**
 * Orders another package or another number of months. For an immediate upgrade, the server only creates a bill. The
 * upgrade starts when the customer has paid this bill.
 */
export function orderChange(
  { profile, plan, shippingAddress }: PlanChange,
  couponCode: string | null,
  subscriptions: CareSubscriptionRepository,
): Promise<Reply<CareSubscriptionUpgradeData | null>> {
  const { careMemberId, profileId } = profile
  const { memberId } = userRepository
  if (careMemberId === null || profileId === null || memberId === null)
    throw new Error('The profile has no subscription')
  const { carePackage, cycle } = plan
  const order: CareOrder = { memberId, profileId, shippingAddress, carePackage, cycle, couponCode }
  return subscriptions.upgrade(careMemberId, order)
}

function toPriceData(quote: CareSubscriptionUpgradeData): PriceData {
  const { totalAmount, totalDiscount, discountLifetime, discountCoupon, newPackagePrice, addOn } = quote
  return {
    quote,
    totalAmount,
    originalPrice: newPackagePrice,
    discountAmount: totalDiscount,
    discountCoupon,
    discountType: null,
    userDiscountCoupon: null,
    userDiscountLifetime: discountLifetime,
    addOn,
    coupons: [],
  }
}
