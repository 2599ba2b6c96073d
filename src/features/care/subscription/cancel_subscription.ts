import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/single_request'
import { findSubscription } from './own_subscription'

/** The servers refuse to cancel twice. Fails unless the subscription is cancelled, now or before. */
export async function cancelSubscription(
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
): Promise<void> {
  await sendOrFind<unknown>(
    async () => accepted(await subscriptions.cancelSubscription(careMemberId)),
    async () => (await findSubscription(subscriptions, careMemberId)).careMember.paymentStatus === 'EXPIRED' || null,
  )
}
