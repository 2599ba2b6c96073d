import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { findAfterAll } from '../../../api/lost_answer'
import { cardOf, findSubscription, type OwnSubscription } from './own_subscription'

export const CARD_MISSING = 'CARD_MISSING'

/**
 * Answers "ACTIVE" when the subscription goes on, "INACTIVE" when a new one has to be bought, and `CARD_MISSING` when
 * the member has to enter a card first. It may cost money, and so looks first whether an earlier try, whose answer was
 * lost, has done it.
 */
export async function renewSubscription(
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
): Promise<string | null> {
  const findRenewed = async () => {
    return goesOn(await findSubscription(subscriptions, careMemberId)) ? 'ACTIVE' : null
  }
  const subscription = await findSubscription(subscriptions, careMemberId)
  if (goesOn(subscription)) return 'ACTIVE'
  if (lacksCard(subscription)) return CARD_MISSING
  try {
    const renewal = accepted(await subscriptions.renewSubscription(careMemberId))
    if (!renewal) throw new Error('Nobody knows how it goes on')
    return renewal.type
  } catch (error) {
    const renewed = await findAfterAll(error, findRenewed)
    if (renewed) return renewed
    throw error
  }
}

/** The servers would treat a running plan without a card, such as one from a voucher, as one that is over. */
const lacksCard = ({ careMember }: OwnSubscription): boolean =>
  careMember.isSubscriptionActive === true && careMember.paymentType !== 'qrCode' && cardOf(careMember) === null

/** Whether another bill follows, or is to be paid now. */
function goesOn({ careMember }: OwnSubscription): boolean {
  const { paymentStatus, isRecurring } = careMember
  return isRecurring !== false && (paymentStatus === 'PAID' || paymentStatus === 'PENDING')
}
