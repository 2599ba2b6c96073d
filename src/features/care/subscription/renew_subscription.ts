import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { SingleRequest } from '../../../api/single_request'
import { cardOf, findSettledSubscription, type OwnSubscription } from './own_subscription'

export const CARD_MISSING = 'CARD_MISSING'

export interface Renewal {
  /**
   * "ACTIVE" when the subscription goes on, "INACTIVE" when a new one has to be bought, and `CARD_MISSING` when the
   * member has to enter a card first.
   */
  readonly renewType: string
  /** When the member renewed, if it was an earlier attempt. Nothing was paid now. */
  readonly earlierRenewalAt: number | null
}

export async function renewSubscription(
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
): Promise<Renewal> {
  let subscription: OwnSubscription
  const traceOf = (result: string) => ({ id: careMemberId, outcome: 'done', result }) as const
  const request = new SingleRequest<string>(
    `renewal ${careMemberId}`,
    async () => {
      subscription = await findSettledSubscription(subscriptions, careMemberId)
      return goesOn(subscription) ? [traceOf('ACTIVE')] : []
    },
    true,
  )
  const hasTried = request.isUnclear
  const { result, isEarlier, startedAt } = await request.run(async () => {
    if (lacksCard(subscription)) return traceOf(CARD_MISSING)
    const type = accepted(await subscriptions.renewSubscription(careMemberId))?.type
    if (!type) throw new Error('The response does not say whether the subscription goes on')
    return traceOf(type)
  })
  return { renewType: result, earlierRenewalAt: hasTried && isEarlier ? startedAt : null }
}

/** The servers would treat a running plan without a card, such as one from a voucher, as one that is over. */
const lacksCard = ({ careMember }: OwnSubscription): boolean =>
  careMember.isSubscriptionActive === true && careMember.paymentType !== 'qrCode' && cardOf(careMember) === null

/** Whether another bill follows, or is to be paid now. */
function goesOn({ careMember }: OwnSubscription): boolean {
  const { paymentStatus, isRecurring } = careMember
  return isRecurring !== false && (paymentStatus === 'PAID' || paymentStatus === 'PENDING')
}
