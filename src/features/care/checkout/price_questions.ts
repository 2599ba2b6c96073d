import type { CareCouponValidateData, CareSubscriptionUpgradeData } from '../../../api/care/purchase'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { type CareOrder, CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import type { Reply } from '../../../api/reply'
import { userRepository } from '../../../session/user_repository'
import type { CarePlan } from './subscription_steps'

export type PriceAnswer = CareCouponValidateData & {
  /** Of a higher package in the months that are paid. It is a bill already: paying it makes the change. */
  readonly quote?: CareSubscriptionUpgradeData
}

/** Asks the servers for a price with this discount code, or without one. */
export type PriceQuestion = (couponCode: string | null) => Promise<Reply<PriceAnswer | null>>

/** What some months cost this person. */
export function priceOfMonths(
  { profileId }: CareMemberProfile,
  { carePackage, cycle }: CarePlan,
  subscriptions = new CareSubscriptionRepository(),
): PriceQuestion {
  return async (couponCode) => {
    if (profileId === null) throw new Error('The recipient has no id')
    return subscriptions.validateCoupon({ couponCode, carePackage, cycle, profileId })
  }
}

/** Another package, or length, for somebody who subscribes already. */
export interface PlanChange {
  readonly profile: CareMemberProfile
  readonly plan: CarePlan
  readonly shippingAddress: CareShippingAddress
}

/** What is still to be paid for a higher package. Each question makes a new bill in the place of the last. */
export function priceOfUpgrade(change: PlanChange, subscriptions = new CareSubscriptionRepository()): PriceQuestion {
  return async (couponCode) => {
    const reply = await orderChange(change, couponCode, subscriptions)
    return { ...reply, data: reply.data && answerOf(reply.data) }
  }
}

/** What takes effect at once waits for its payment; all else begins with the next bill. */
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

function answerOf(quote: CareSubscriptionUpgradeData): PriceAnswer {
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
