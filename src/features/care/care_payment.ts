import { type CareBillingData, isDeclined } from '../../api/care/billing'
import { CareRepository } from '../../api/care/care_repository'
import type { CareSubscriptionMember } from '../../api/care/subscription'
import { CareSubscriptionRepository } from '../../api/care/subscription_repository'
import { accepted } from '../../api/load_and_send'
import {
  type Attempt,
  type ClosablePage,
  newRecords,
  type Outcome,
  profilePurse,
  type ServerRecord,
  SingleRequest,
} from '../../api/single_request'
import type { CarePackage } from '../../session/care_package'
import { attempt as tryTo } from '../../telemetry/error_log'

/** What the app has sent. The profile can get its `careMemberId` during the first purchase. */
export type CareSent = { readonly careMemberId: number | null } & (
  | { readonly kind: 'subscription' }
  | { readonly kind: 'upgrade'; readonly carePackage: CarePackage; readonly seenPlan: SeenPlan | null }
  | { readonly kind: 'renewal'; readonly seenPlan: SeenPlan | null }
  | { readonly kind: 'bill'; readonly billingId: number | null }
)

/** The plan before the request, as the customer has seen it. */
type SeenPlan = Pick<CareSubscriptionMember, 'packageName' | 'paymentStatus' | 'isRecurring'>

export const seenPlanOf = ({ packageName, paymentStatus, isRecurring }: CareSubscriptionMember): SeenPlan => ({
  packageName,
  paymentStatus,
  isRecurring,
})

export interface CarePurchase {
  readonly careMember: CareSubscriptionMember | null
  readonly bill: CareBillingData | null
}

/** All payments for the Care plan of one profile. `profileId` is the subscriber, who may not be the current profile. */
export const carePayment = <Response = CarePurchase>(
  profileId: number | null,
  page: ClosablePage,
): SingleRequest<CareSent, CarePurchase | Response> =>
  new SingleRequest<CareSent, CarePurchase | Response>(
    profilePurse('care', profileId),
    (attempt) => findPurchases(profileId, attempt),
    page,
  )

export async function findPurchases(
  profileId: number | null,
  attempt: Attempt<CareSent>,
): Promise<readonly ServerRecord<CarePurchase>[]> {
  const { sent } = attempt
  const careMemberId = sent.careMemberId ?? (await findCareMemberId(profileId))
  const subscriptions = new CareSubscriptionRepository()
  const subscription = careMemberId !== null && accepted(await subscriptions.getSubscription(careMemberId))
  if (!subscription) return []
  const { careMember, successBilling, currentBilling, upgradeBill } = subscription
  const paid = successBilling ? [recordOf(successBilling, careMember, 'done')] : []

  if (sent.kind === 'subscription') {
    const current = currentBilling && (await withPayment(currentBilling, subscriptions))
    return newRecords(attempt, [...paid, ...(current ? [recordOf(current, careMember)] : [])])
  }
  if (sent.kind === 'bill') {
    const others = [currentBilling, upgradeBill].flatMap((bill) => (bill ? [recordOf(bill, careMember)] : []))
    return [...paid, ...others].filter(({ id, outcome }) => id === sent.billingId && outcome === 'done')
  }
  const { seenPlan } = sent
  const isNow = (test: (plan: SeenPlan) => boolean) =>
    seenPlan !== null && careMember !== null && !test(seenPlan) && test(careMember)
  const isDone =
    sent.kind === 'upgrade'
      ? isNow(({ packageName }) => packageName === sent.carePackage)
      : isNow(({ paymentStatus }) => paymentStatus === 'PAID') ||
        // If the plan was already paid, the renewal only turns on further payments.
        (careMember?.paymentStatus === 'PAID' && isNow(({ isRecurring }) => isRecurring === true))
  return isDone ? [paid[0] ?? { outcome: 'done', result: { careMember, bill: null } }] : []
}

export const recordOf = (
  bill: CareBillingData,
  careMember: CareSubscriptionMember | null,
  outcome = outcomeOf(bill),
): ServerRecord<CarePurchase> => ({
  id: bill.billingId,
  createdAt: bill.createdAt,
  outcome,
  isUpToCustomer: bill.paymentType === 'qrCode',
  result: { careMember, bill },
})

async function findCareMemberId(profileId: number | null): Promise<number | null> {
  const profiles = accepted(await new CareRepository().getCareMemberProfiles())
  return profiles.find((profile) => profile.profileId === profileId)?.careMemberId ?? null
}

/** The server only notices the payment of a QR code when it checks the bill. */
async function withPayment(bill: CareBillingData, subscriptions: CareSubscriptionRepository): Promise<CareBillingData> {
  const { billingId, paymentType } = bill
  if (billingId === null || paymentType !== 'qrCode' || outcomeOf(bill) !== 'pending') return bill
  return (await tryTo(() => subscriptions.checkQrBilling(billingId)))?.data ?? bill
}

function outcomeOf(bill: CareBillingData): Outcome {
  if (bill.billingStatus === 'SUCCESS') return 'done'
  return isDeclined(bill) ? 'refused' : 'pending'
}
