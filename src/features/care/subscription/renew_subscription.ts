import { type CareBillingData, isCardPaymentPending } from '../../../api/care/billing'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, Refusal } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { SingleRequest, successfulRecord } from '../../../api/single_request'
import type { Emit } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { findUnpaidRenewal, type PaymentWarning } from '../home/payment_warning'
import { findSettledSubscription, lastCardDigits, type OwnSubscription } from './own_subscription'

/** Value of `renewType` if the member has to enter a card before the renewal. */
export const CARD_MISSING = 'CARD_MISSING'

export type RenewalState = {
  /** `unclear`: the response was lost. The renewal may have succeeded. */
  readonly renewStatus: ApiStatus | 'unclear'
  /** "ACTIVE": the subscription was renewed. "INACTIVE": the member has to buy a new subscription. */
  readonly renewType: string | null
  /** Time of an earlier renewal, in milliseconds. Null if there is no earlier renewal. */
  readonly earlierRenewalAt: number | null
  readonly isPaymentPending: boolean
  readonly refusal: FailureReason
  /** Unpaid bill of a refused renewal, for example after the card was declined. */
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

/** Renews the subscription. If the member retries, the subscription is still renewed only once. */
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
    if (!(error instanceof Refusal)) return emit({ renewStatus: 'unclear' })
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
    successfulRecord<Renewed>({ renewType, isPaymentPending: bill !== null && isCardPaymentPending(bill) })
  const request = new SingleRequest<Renewed>(
    `renewal ${careMemberId}`,
    async () => {
      subscription = await findSettledSubscription(subscriptions, careMemberId)
      return isAutoRenewed(subscription) ? [renewed('ACTIVE', subscription.currentBilling)] : []
    },
    { isUnique: true },
  )
  const { result, isEarlier, startedAt } = await request.run(async () => {
    if (lacksCard(subscription)) return renewed(CARD_MISSING)
    const { type, currentBilling } = accepted(await subscriptions.renewSubscription(careMemberId)) ?? {}
    if (!type) throw new Error('The response has no renewal type')
    return renewed(type, currentBilling)
  })
  return { ...result, earlierRenewalAt: isEarlier ? startedAt : null }
}

/** True for active subscriptions without a card, for example after the use of a voucher. */
const lacksCard = ({ careMember }: OwnSubscription): boolean =>
  careMember.isSubscriptionActive === true && careMember.paymentType !== 'qrCode' && lastCardDigits(careMember) === null

function isAutoRenewed({ careMember }: OwnSubscription): boolean {
  const { paymentStatus, isRecurring } = careMember
  return isRecurring !== false && (paymentStatus === 'PAID' || paymentStatus === 'PENDING')
}
