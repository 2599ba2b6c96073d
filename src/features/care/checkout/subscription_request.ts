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
      const { careMember, successBilling, currentBilling } = (await loadSubscription(subscriber)) ?? {}
      if (!careMember || !currentBilling) return []
      // Months that are left of a cancelled subscription are no trace; those of a replaced QR code are.
      const isPaid = deepEqual(successBilling?.startBillingDate, currentBilling.startBillingDate)
      if (successBilling && isPaid && careMember.isSubscriptionActive) return [traceOf(careMember, successBilling)]
      if (order && isCodeFor(order, careMember, currentBilling)) return [traceOf(careMember, currentBilling, 'pending')]
      return findPaidCode(careMember, currentBilling)
    },
    true,
  )

/** Pays for a higher package in the months that are paid already. */
export const upgradeRequest = (subscriber: Subscriber, { carePackage }: Pick<CarePlan, 'carePackage'>) =>
  new SingleRequest<BoughtSubscription>(
    `careUpgrade ${subscriber.profileId} ${carePackage}`,
    async () => {
      const { careMember, successBilling, upgradeBill } = (await loadSubscription(subscriber)) ?? {}
      if (!careMember) return []
      const isUpgraded = careMember.packageName === carePackage
      if (successBilling && isUpgraded) return [traceOf(careMember, successBilling)]
      return upgradeBill ? findPaidCode(careMember, upgradeBill) : []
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

async function loadSubscription({ profileId, careMemberId }: Subscriber) {
  const id = careMemberId ?? (await findCareMemberId(profileId))
  return id === null ? null : accepted(await new CareSubscriptionRepository().getSubscription(id))
}

async function findCareMemberId(profileId: number | null): Promise<number | null> {
  const profiles = accepted(await new CareRepository().getCareMemberProfiles())
  return profiles.find((profile) => profile.profileId === profileId)?.careMemberId ?? null
}

/** A new order would replace the QR code: has somebody just paid it? */
async function findPaidCode(careMember: CareSubscriptionMember, { billingId, ...bill }: CareBillingData) {
  if (billingId === null || bill.paymentType !== 'qrCode' || bill.billingStatus !== 'PENDING') return []
  const paid = accepted(await new CareSubscriptionRepository().checkQrBilling(billingId))
  return paid?.billingStatus === 'SUCCESS' ? [traceOf(careMember, paid)] : []
}

function isCodeFor(order: NewCareSubscription, careMember: CareSubscriptionMember, bill: CareBillingData): boolean {
  const { paymentType, carePackage, cycle, totalAmount, shippingAddress } = order
  return (
    bill.billingStatus === 'PENDING' &&
    isCodeGood(bill) &&
    deepEqual(
      [bill.paymentType, bill.packageName, bill.cycleNo, bill.totalAmount],
      [paymentType, carePackage, cycle, totalAmount],
    ) &&
    deepEqual(shippingBody(shippingAddressOf(careMember)), shippingBody(shippingAddress))
  )
}
