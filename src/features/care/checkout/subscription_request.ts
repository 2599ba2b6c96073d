import { type CareBillingData, isCodeGood, isPendingByCard } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { shippingBody } from '../../../api/care/shipping'
import { type CareSubscriptionMember, paidBillOf, shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { type ClosablePage, done, type Settled, SingleRequest } from '../../../api/single_request'
import { deepEqual } from '../../../core/deep_equal'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { findSettledSubscription, findSubscription } from '../subscription/own_subscription'
import type { CarePlan } from './subscription_steps'

export interface BoughtSubscription {
  /** Null if the response does not contain it. */
  readonly careMember: CareSubscriptionMember | null
  /** While the payment is pending: to be paid by its QR code, or by a card about which the bank has not decided. */
  readonly bill: CareBillingData
  /** The bill is for a higher package in the months that are paid already. */
  readonly isUpgrade?: boolean
}

/** The servers have taken the order, but no money. */
export class NothingPaid extends Error {}

type Subscriber = Pick<CareMemberProfile, 'profileId' | 'careMemberId'>

/**
 * Subscribes a person, by payment or with a voucher; nobody has two subscriptions at once. A QR code that nobody has paid
 * counts only if it is for the same order.
 */
export const subscriptionRequest = <Response = BoughtSubscription>(
  subscriber: Subscriber,
  order: NewCareSubscription | null = null,
  page?: ClosablePage,
): SingleRequest<BoughtSubscription | Response> =>
  new SingleRequest<BoughtSubscription | Response>(
    `careSubscription ${subscriber.profileId}`,
    async () => {
      const careMemberId = await careMemberIdOf(subscriber)
      if (careMemberId === null) return []
      const subscriptions = new CareSubscriptionRepository()
      const { careMember, currentBilling } = await findSubscription(subscriptions, careMemberId)
      // The page that shows the QR code asks the bank about it. The customer need not wait for that here.
      if (currentBilling && isPending(currentBilling, careMember, order)) {
        return [{ outcome: 'pending', result: { careMember, bill: currentBilling } }]
      }
      const subscription = await findSettledSubscription(subscriptions, careMemberId)
      const paid = subscription.careMember.isSubscriptionActive && paidBillOf(subscription)
      return paid ? [done({ careMember: subscription.careMember, bill: paid })] : []
    },
    { isUnique: true, page },
  )

/** Pays for a higher package in the months that are paid already. */
export function upgradeRequest(
  { profileId, careMemberId }: Subscriber,
  { carePackage }: Pick<CarePlan, 'carePackage'>,
): SingleRequest<BoughtSubscription> {
  const request: SingleRequest<BoughtSubscription> = new SingleRequest<BoughtSubscription>(
    `careUpgrade ${profileId} ${carePackage}`,
    async () => {
      if (careMemberId === null) return []
      const subscriptions = new CareSubscriptionRepository()
      const { careMember, successBilling, upgradeBill } = await findSubscription(subscriptions, careMemberId)
      if (successBilling && careMember.packageName === carePackage) return [done({ careMember, bill: successBilling })]
      // Before an attempt, the bill is only a quote.
      if (!request.isUnclear || !upgradeBill || upgradeBill.packageName !== carePackage) return []
      if (!isPendingByCard(upgradeBill)) return []
      return [{ outcome: 'pending', result: { careMember, bill: upgradeBill, isUpgrade: true } }]
    },
    { isUnique: true },
  )
  return request
}

/** Finds a purchase whose receipt was never shown: the connection was lost, or the app was closed. */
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

/** For a voucher that is refused: the customer may have redeemed it for somebody in the family, and seen no receipt. */
export async function findUnseenRedemption(): Promise<Settled<BoughtSubscription> | null> {
  if (userRepository.token === null) return null
  const profiles = await attempt(() => new CareRepository().getCareMemberProfiles())
  return findUnseenPurchase(profiles?.data ?? [])
}

/** The customer sees the receipt, and need not be told again. */
export async function forgetPurchase({ id, profileId, packageName }: CareSubscriptionMember): Promise<void> {
  const subscriber = { profileId, careMemberId: id }
  await subscriptionRequest(subscriber).forget()
  if (packageName) await upgradeRequest(subscriber, { carePackage: packageName }).forget()
}

/** The first purchase creates the id. */
async function careMemberIdOf({ profileId, careMemberId }: Subscriber): Promise<number | null> {
  if (careMemberId !== null) return careMemberId
  const profiles = accepted(await new CareRepository().getCareMemberProfiles())
  return profiles.find((profile) => profile.profileId === profileId)?.careMemberId ?? null
}

/** The bank has not decided about the card yet, or the person has a QR code for the same order. */
function isPending(
  bill: CareBillingData,
  careMember: CareSubscriptionMember,
  order: NewCareSubscription | null,
): boolean {
  if (isPendingByCard(bill)) return true
  if (!order || bill.billingStatus !== 'PENDING' || !isCodeGood(bill)) return false
  const { paymentType, carePackage, cycle, totalAmount, shippingAddress } = order
  return deepEqual(
    [bill.paymentType, bill.packageName, bill.cycleNo, bill.totalAmount, shippingBody(shippingAddressOf(careMember))],
    [paymentType, carePackage, cycle, totalAmount, shippingBody(shippingAddress)],
  )
}
