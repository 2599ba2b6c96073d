import type { CareBillingData } from '../../../api/care/billing'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, withStatusField } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { type ClosablePage, Unconfirmed } from '../../../api/single_request'
import type { Emit } from '../../../core/bloc'
import { isBefore } from '../../../core/server_date'
import { userRepository } from '../../../session/user_repository'
import { type CarePurchase, carePayment, seenPlanOf } from '../care_payment'
import { ownCareMemberId } from './own_subscription'

export type RenewalState = {
  readonly renewStatus: ApiStatus
  /** "ACTIVE": the subscription was renewed. "INACTIVE": the member has to buy a new subscription. */
  readonly renewType: string | null
  readonly refusal: FailureReason
  /** Set if the member must decide whether to renew again. */
  readonly unconfirmedRenewal: Unconfirmed<CarePurchase> | null
}

export const notRenewed: RenewalState = {
  renewStatus: 'initial',
  renewType: null,
  refusal: '',
  unconfirmedRenewal: null,
}

/**
 * Renews the subscription.
 *
 * @param seen The subscription that the member has seen. If the response gets lost, the app compares it with the current
 * one. Null if the page has not loaded the subscription. Then the member must decide whether to renew again.
 * @param isAgreed True if the member wants to renew, even if an earlier payment also succeeds.
 */
export function renew(
  page: ClosablePage,
  emit: Emit<RenewalState>,
  seen: CareSubscriptionData | null,
  isAgreed?: boolean,
): Promise<void> {
  const subscriptions = new CareSubscriptionRepository()
  const renewOnce = async (): Promise<Partial<RenewalState>> => {
    const careMemberId = ownCareMemberId()
    const seenPlan = seen?.careMember ? seenPlanOf(seen.careMember) : null
    let renewType: string | null = 'ACTIVE'
    const send = async () => {
      const { type = null, currentBilling: bill = null } =
        accepted(await subscriptions.renewSubscription(careMemberId)) ?? {}
      renewType = type
      const record = { id: bill?.billingId, createdAt: bill?.createdAt, result: { careMember: null, bill } }
      const isPending = bill !== null && isCharging(bill)
      // The page shows the bill, so the renewal itself needs no question.
      return { ...record, outcome: isPending ? 'pending' : 'done', isUpToCustomer: true } as const
    }
    const sent = { kind: 'renewal', careMemberId, seenPlan } as const
    await carePayment(userRepository.profileId, page).run(sent, send, { isAgreed })
    return { renewType }
  }
  return load<RenewalState>(withStatusField('renewStatus', emit, 'refusal'), renewOnce, (error) => ({
    unconfirmedRenewal: error instanceof Unconfirmed ? error : null,
  }))
}

/** True while the bank is working on a card payment. The server charges bills for later periods when these start. */
const isCharging = ({ paymentType, billingStatus, startBillingDate }: CareBillingData): boolean =>
  paymentType === 'creditCard' &&
  billingStatus === 'PENDING' &&
  (startBillingDate === null || isBefore(startBillingDate, { moment: Date.now(), clock: 'thai' }))
