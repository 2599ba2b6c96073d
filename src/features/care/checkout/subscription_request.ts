import type { CareBillingData } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { shippingBody } from '../../../api/care/shipping'
import { type CareSubscriptionMember, shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { type Outcome, type Settled, SingleRequest, type Trace } from '../../../api/single_request'
import { deepEqual } from '../../../core/deep_equal'
import { attempt } from '../../../telemetry/error_log'
import { isCodeGood } from '../bill_payment/care_payment_bloc'
import { findSettledSubscription, findSubscription, type OwnSubscription } from '../subscription/own_subscription'
import type { CarePlan } from './subscription_steps'

export interface BoughtSubscription {
  /** Null if the servers have nothing to say about the person. */
  readonly careMember: CareSubscriptionMember | null
  /** To be paid by its QR code as long as the payment is pending. */
  readonly bill: CareBillingData
}

/** The servers have taken the order, but no money. */
export class NothingPaid extends Error {}

type Subscriber = Pick<CareMemberProfile, 'profileId' | 'careMemberId'>

/**
 * Subscribes a person, by payment or with a voucher; nobody has two subscriptions at once. A QR code that nobody has paid
 * counts only if it is for just this order.
 */
export const subscriptionRequest = <Response = BoughtSubscription>(
  subscriber: Subscriber,
  order: NewCareSubscription | null = null,
): SingleRequest<BoughtSubscription | Response> =>
  new SingleRequest<BoughtSubscription | Response>(
    `careSubscription ${subscriber.profileId}`,
    async () => {
      const careMemberId = await careMemberIdOf(subscriber)
      if (careMemberId === null) return []
      const subscriptions = new CareSubscriptionRepository()
      const code = order && codeFor(order, await findSubscription(subscriptions, careMemberId))
      if (code) return [code]
      const { careMember, successBilling, currentBilling } = await findSettledSubscription(subscriptions, careMemberId)
      // Months that are left of a cancelled subscription are no trace; those of a replaced QR code are.
      const isPaid = deepEqual(successBilling?.startBillingDate, currentBilling?.startBillingDate)
      return successBilling && isPaid && careMember.isSubscriptionActive ? [traceOf(careMember, successBilling)] : []
    },
    true,
  )

/** Pays for a higher package in the months that are paid already. */
export const upgradeRequest = (subscriber: Subscriber, { carePackage }: Pick<CarePlan, 'carePackage'>) =>
  new SingleRequest<BoughtSubscription>(
    `careUpgrade ${subscriber.profileId} ${carePackage}`,
    async () => {
      const careMemberId = await careMemberIdOf(subscriber)
      if (careMemberId === null) return []
      const { careMember, successBilling } = await findSubscription(new CareSubscriptionRepository(), careMemberId)
      return successBilling && careMember.packageName === carePackage ? [traceOf(careMember, successBilling)] : []
    },
    true,
  )

/** What was bought for one of these people without a receipt: the connection was lost, or the app was closed. */
export async function findUnseenPurchase(
  subscribers: readonly Subscriber[],
  plan?: Pick<CarePlan, 'carePackage'>,
): Promise<Settled<BoughtSubscription> | null> {
  const requests = subscribers.flatMap((one) => [
    subscriptionRequest(one),
    ...(plan ? [upgradeRequest(one, plan)] : []),
  ])
  for (const request of requests) {
    const earlier = request.isUnclear && (await attempt(() => request.findEarlier()))
    if (earlier) return earlier
  }
  return null
}

/** The customer sees the receipt. */
export async function forgetPurchase({ id, profileId, packageName }: CareSubscriptionMember): Promise<void> {
  const subscriber = { profileId, careMemberId: id }
  await subscriptionRequest(subscriber).forget()
  if (packageName) await upgradeRequest(subscriber, { carePackage: packageName }).forget()
}

export const traceOf = (
  careMember: CareSubscriptionMember | null,
  bill: CareBillingData,
  outcome: Outcome = 'done',
): Trace<BoughtSubscription> => ({ id: bill.billingId, outcome, result: { careMember, bill } })

/** Somebody who subscribes for the first time gets the number with the purchase. */
async function careMemberIdOf({ profileId, careMemberId }: Subscriber): Promise<number | null> {
  if (careMemberId !== null) return careMemberId
  const profiles = accepted(await new CareRepository().getCareMemberProfiles())
  return profiles.find((profile) => profile.profileId === profileId)?.careMemberId ?? null
}

/** The QR code that the person got for the same order before. */
function codeFor(order: NewCareSubscription, { careMember, currentBilling: bill }: OwnSubscription) {
  if (bill?.billingStatus !== 'PENDING' || !isCodeGood(bill)) return null
  const { paymentType, carePackage, cycle, totalAmount, shippingAddress } = order
  const isSame = deepEqual(
    [bill.paymentType, bill.packageName, bill.cycleNo, bill.totalAmount, shippingBody(shippingAddressOf(careMember))],
    [paymentType, carePackage, cycle, totalAmount, shippingBody(shippingAddress)],
  )
  return isSame ? traceOf(careMember, bill, 'pending') : null
}
