import { type CareBillingData, isQrCodeValid } from '../../../api/care/billing'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { shippingBody } from '../../../api/care/shipping'
import { type CareSubscriptionMember, paidBillOf, shippingAddressOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { isCardPaymentPending } from '../../../api/care/uncharged_bills'
import { accepted } from '../../../api/load_and_send'
import { type ClosablePage, type Settled, SingleRequest, successfulRecord } from '../../../api/single_request'
import { deepEqual } from '../../../core/deep_equal'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { findSettledSubscription, findSubscription } from '../subscription/own_subscription'
import type { CarePlan } from './subscription_steps'

export interface BoughtSubscription {
  readonly careMember: CareSubscriptionMember | null
  /** Either paid or still pending. */
  readonly bill: CareBillingData
  /** True if the bill is for an immediate upgrade. */
  readonly isUpgrade?: boolean
}

/** Thrown if the server accepts an order but returns no valid bill. */
export class NothingPaid extends Error {}

type Subscriber = Pick<CareMemberProfile, 'profileId' | 'careMemberId'>

/** Subscribes a profile, by payment or with a voucher. Prevents a second subscription for the same profile. */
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
      // Do not check here whether the QR code has been paid. The payment page does this.
      if (currentBilling && isPending(currentBilling, careMember, order)) {
        return [{ outcome: 'pending', result: { careMember, bill: currentBilling } }]
      }
      const subscription = await findSettledSubscription(subscriptions, careMemberId)
      const paid = subscription.careMember.isSubscriptionActive && paidBillOf(subscription)
      return paid ? [successfulRecord({ careMember: subscription.careMember, bill: paid })] : []
    },
    // The server accepts a voucher only once.
    { isUnique: true, isRepeatable: order === null, page },
  )

/** Upgrades the package immediately. The customer only pays the difference. */
export const upgradeRequest = (
  { profileId, careMemberId }: Subscriber,
  { carePackage }: Pick<CarePlan, 'carePackage'>,
): SingleRequest<BoughtSubscription> =>
  new SingleRequest<BoughtSubscription>(
    `careUpgrade ${profileId} ${carePackage}`,
    async () => {
      if (careMemberId === null) return []
      const subscriptions = new CareSubscriptionRepository()
      const { careMember, successBilling } = await findSubscription(subscriptions, careMemberId)
      const isUpgraded = careMember.packageName === carePackage
      return successBilling && isUpgraded ? [successfulRecord({ careMember, bill: successBilling })] : []
    },
    // The server creates an `upgradeBill` even if the customer only looks at the price. So this bill does not show
    // whether a payment is pending.
    { isUnique: true, hidesPending: true },
  )

/** Finds a purchase whose receipt the customer has not seen, for example because the app was closed. */
export async function findUnseenPurchase(
  subscribers: readonly Subscriber[],
  plan?: Pick<CarePlan, 'carePackage'>,
): Promise<Settled<BoughtSubscription> | null> {
  const requests = subscribers.flatMap((subscriber) => [
    subscriptionRequest(subscriber),
    ...(plan ? [upgradeRequest(subscriber, plan)] : []),
  ])
  for (const request of requests) {
    const earlier = request.isUnclear && (await attempt(() => request.findEarlier()))
    if (earlier) return earlier
  }
  return null
}

/** Finds a redeemed voucher whose receipt the customer has not seen. */
export async function findUnseenRedemption(): Promise<Settled<BoughtSubscription> | null> {
  if (userRepository.token === null) return null
  const profiles = await attempt(() => new CareRepository().getCareMemberProfiles())
  return findUnseenPurchase(profiles?.data ?? [])
}

/** Marks the receipt as seen, so that the app does not show it again. */
export async function forgetPurchase({ id, profileId, packageName }: CareSubscriptionMember): Promise<void> {
  const subscriber = { profileId, careMemberId: id }
  await subscriptionRequest(subscriber).forget()
  if (packageName) await upgradeRequest(subscriber, { carePackage: packageName }).forget()
}

/**
 * Returns the `careMemberId`. If it is missing, reloads the profile, because the server creates the ID during the first
 * purchase.
 */
async function careMemberIdOf({ profileId, careMemberId }: Subscriber): Promise<number | null> {
  if (careMemberId !== null) return careMemberId
  const profiles = accepted(await new CareRepository().getCareMemberProfiles())
  return profiles.find((profile) => profile.profileId === profileId)?.careMemberId ?? null
}

/**
 * True if the bank has not confirmed a card payment yet, or if the customer has a valid QR code for `order`. Before a
 * payment by card, any valid QR code counts, because the customer may already have paid with it.
 */
function isPending(
  bill: CareBillingData,
  careMember: CareSubscriptionMember,
  order: NewCareSubscription | null,
): boolean {
  if (isCardPaymentPending(bill)) return true
  if (!order || bill.billingStatus !== 'PENDING' || !isQrCodeValid(bill)) return false
  const { paymentType, carePackage, cycle, totalAmount, shippingAddress } = order
  if (paymentType === 'creditCard') return true
  return deepEqual(
    [bill.paymentType, bill.packageName, bill.cycleNo, bill.totalAmount, shippingBody(shippingAddressOf(careMember))],
    [paymentType, carePackage, cycle, totalAmount, shippingBody(shippingAddress)],
  )
}
