import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { sendOrCheck } from '../../../api/lost_response'
import { findSubscription } from './own_subscription'

/** Cancels the subscription. Also succeeds if the server refuses this because the subscription was canceled before. */
export const cancelSubscription = (subscriptions: CareSubscriptionRepository, careMemberId: number): Promise<void> =>
  sendOrCheck(
    () => subscriptions.cancelSubscription(careMemberId),
    async () => (await findSubscription(subscriptions, careMemberId)).careMember.paymentStatus === 'EXPIRED',
  )
