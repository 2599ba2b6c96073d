import type { CareBillingData } from '../../../api/care/billing'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { isCardPaymentPending } from '../../../api/care/uncharged_bills'
import { accepted, type FailureReason, Refusal } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { SingleRequest, successfulRecord } from '../../../api/single_request'
import type { Emit } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { hasEnded } from '../home/membership'
import { findUnpaidRenewal, type PaymentWarning } from '../home/payment_warning'
import { findSettledSubscription, lastCardDigits, type OwnSubscription } from './own_subscription'

/** Value of `renewType` if the member has to enter a card before the renewal. */
export const CARD_MISSING = 'CARD_MISSING'

export type RenewalState = {
  /** `unclear`: an earlier renewal may still succeed. `notSent`: the app could not check for an earlier renewal. */
  readonly renewStatus: ApiStatus | 'unclear' | 'notSent'
  /** "ACTIVE": the subscription was renewed. "INACTIVE": the member has to buy a new subscription. */
  readonly renewType: string | null
  /** Time of an earlier renewal, in milliseconds. Null if there is no earlier renewal. */
  readonly earlierRenewalAt: number | null
  readonly isPaymentPending: boolean
  readonly refusal: FailureReason
  /** True if the member still has paid months. A member with paid months can't buy a new subscription. */
  readonly hasPaidMonths: boolean
  /** Unpaid bill of a refused renewal, for example after the card was declined. */
  readonly unpaidRenewal: PaymentWarning | null
}

export const notRenewed: RenewalState = {
  renewStatus: 'initial',
  renewType: null,
  earlierRenewalAt: null,
  isPaymentPending: false,
  refusal: '',
  hasPaidMonths: false,
  unpaidRenewal: null,
}

/**
 * Renews the subscription. If the member retries, the subscription is still renewed only once.
 *
 * `isAnother` is true if the member confirms a second payment while the first one may still succeed.
 */
export async function renew(
  emit: Emit<RenewalState>,
  subscriptions: CareSubscriptionRepository,
  reload: () => void,
  isAnother?: boolean,
): Promise<void> {
  emit({ ...notRenewed, renewStatus: 'inProgress' })
  const { careMemberId } = userRepository
  if (careMemberId === null) return emit({ renewStatus: 'failure' })
  const { request, send, hasPaidMonths } = renewalOf(subscriptions, careMemberId)
  try {
    const { result, isEarlier, startedAt } = await request.run(send, isAnother)
    emit({
      renewStatus: 'success',
      ...result,
      earlierRenewalAt: isEarlier ? startedAt : null,
      hasPaidMonths: hasPaidMonths(),
    })
    if (result.renewType === 'ACTIVE') reload()
  } catch (error) {
    void logError(error)
    if (request.isUnclear) return emit({ renewStatus: 'unclear' })
    if (!(error instanceof Refusal)) return emit({ renewStatus: 'notSent' })
    const unpaidRenewal = await findUnpaidRenewal(subscriptions, careMemberId)
    emit({ renewStatus: 'failure', refusal: error.message, unpaidRenewal, hasPaidMonths: hasPaidMonths() })
  }
}

type Renewed = Pick<RenewalState, 'renewType' | 'isPaymentPending'>

function renewalOf(subscriptions: CareSubscriptionRepository, careMemberId: number) {
  let subscription: OwnSubscription | undefined
  const renewed = (renewType: string, bill: CareBillingData | null = null) =>
    successfulRecord<Renewed>({ renewType, isPaymentPending: bill !== null && isCardPaymentPending(bill) })
  const request = new SingleRequest<Renewed>(
    `renewal ${careMemberId}`,
    async () => {
      const found = await findSettledSubscription(subscriptions, careMemberId)
      subscription = found
      return isAutoRenewed(found) ? [renewed('ACTIVE', found.currentBilling)] : []
    },
    { isUnique: true },
  )
  const send = async () => {
    if (subscription && lacksCard(subscription)) return renewed(CARD_MISSING)
    const { type, currentBilling } = accepted(await subscriptions.renewSubscription(careMemberId)) ?? {}
    if (!type) throw new Error('The response has no renewal type')
    return renewed(type, currentBilling)
  }
  const hasPaidMonths = () => {
    // If the subscription has not loaded, return true, so that the app doesn't open the page for new customers.
    if (!subscription) return true
    const { endBillingCycle } = subscription.careMember
    return endBillingCycle !== null && !hasEnded(endBillingCycle)
  }
  return { request, send, hasPaidMonths }
}

/** True for active subscriptions without a card, for example after the use of a voucher. */
const lacksCard = ({ careMember }: OwnSubscription): boolean =>
  careMember.isSubscriptionActive === true && careMember.paymentType !== 'qrCode' && lastCardDigits(careMember) === null

function isAutoRenewed({ careMember }: OwnSubscription): boolean {
  const { paymentStatus, isRecurring } = careMember
  return isRecurring !== false && (paymentStatus === 'PAID' || paymentStatus === 'PENDING')
}
