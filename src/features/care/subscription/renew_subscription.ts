import { type CareBillingData, isPendingByCard } from '../../../api/care/billing'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, Refusal } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { done, SingleRequest } from '../../../api/single_request'
import type { Emit } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { findUnpaidRenewal, type PaymentWarning } from '../home/payment_warning'
import { cardOf, findSettledSubscription, type OwnSubscription } from './own_subscription'

export const CARD_MISSING = 'CARD_MISSING'

/** The part of a state that `renew` writes, and `useRenewal` shows. */
export type RenewalState = {
  /** `unanswered`: nobody knows whether the subscription goes on, and the member may try again. */
  readonly renewStatus: ApiStatus | 'unanswered'
  /**
   * "ACTIVE" when the subscription goes on, "INACTIVE" when a new one has to be bought, and `CARD_MISSING` when the
   * member has to enter a card first.
   */
  readonly renewType: string | null
  /** When the member renewed, if it was an earlier attempt. Nothing was paid now. */
  readonly earlierRenewalAt: number | null
  /** The subscription goes on only if the bank confirms the payment. */
  readonly isPaymentPending: boolean
  /** Why the servers refuse. */
  readonly refusal: FailureReason
  /** The bill that a refused renewal has left, such as when the card was declined. */
  readonly unpaidRenewal: PaymentWarning | null
}

export const notRenewed: RenewalState = {
  renewStatus: 'initial',
  renewType: null,
  earlierRenewalAt: null,
  isPaymentPending: false,
  refusal: '',
  unpaidRenewal: null,
}

/** Renews the subscription of the current profile, once. Calls `reload` if the subscription goes on. */
export async function renew(
  emit: Emit<RenewalState>,
  subscriptions: CareSubscriptionRepository,
  reload: () => void,
): Promise<void> {
  emit({ ...notRenewed, renewStatus: 'inProgress' })
  const { careMemberId } = userRepository
  if (careMemberId === null) return emit({ renewStatus: 'failure' })
  try {
    const renewed = await renewSubscription(subscriptions, careMemberId)
    emit({ renewStatus: 'success', ...renewed })
    if (renewed.renewType === 'ACTIVE') reload()
  } catch (error) {
    void logError(error)
    if (!(error instanceof Refusal)) return emit({ renewStatus: 'unanswered' })
    const unpaidRenewal = await findUnpaidRenewal(subscriptions, careMemberId)
    emit({ renewStatus: 'failure', refusal: error.message, unpaidRenewal })
  }
}

type Renewed = Pick<RenewalState, 'renewType' | 'isPaymentPending'>

async function renewSubscription(
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
): Promise<Renewed & Pick<RenewalState, 'earlierRenewalAt'>> {
  let subscription: OwnSubscription
  const renewed = (renewType: string, bill: CareBillingData | null = null) =>
    done<Renewed>({ renewType, isPaymentPending: bill !== null && isPendingByCard(bill) })
  const request = new SingleRequest<Renewed>(
    `renewal ${careMemberId}`,
    async () => {
      subscription = await findSettledSubscription(subscriptions, careMemberId)
      return goesOn(subscription) ? [renewed('ACTIVE', subscription.currentBilling)] : []
    },
    { isUnique: true },
  )
  const { result, isEarlier, startedAt } = await request.run(async () => {
    if (lacksCard(subscription)) return renewed(CARD_MISSING)
    const { type, currentBilling } = accepted(await subscriptions.renewSubscription(careMemberId)) ?? {}
    if (!type) throw new Error('The response does not say whether the subscription goes on')
    return renewed(type, currentBilling)
  })
  return { ...result, earlierRenewalAt: isEarlier ? startedAt : null }
}

/** Such as a plan from a voucher. The servers would treat it as if it had ended. */
const lacksCard = ({ careMember }: OwnSubscription): boolean =>
  careMember.isSubscriptionActive === true && careMember.paymentType !== 'qrCode' && cardOf(careMember) === null

/** Whether another bill follows, or is to be paid now. */
function goesOn({ careMember }: OwnSubscription): boolean {
  const { paymentStatus, isRecurring } = careMember
  return isRecurring !== false && (paymentStatus === 'PAID' || paymentStatus === 'PENDING')
}
