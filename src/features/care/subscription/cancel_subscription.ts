import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { sendOrCheck } from '../../../api/lost_response'
import { findSubscription } from './own_subscription'

/** Also succeeds if the subscription was already canceled. */
export const cancelSubscription = (subscriptions: CareSubscriptionRepository, careMemberId: number): Promise<void> =>
  sendOrCheck(
    () => subscriptions.cancelSubscription(careMemberId),
    async () => (await findSubscription(subscriptions, careMemberId)).careMember.paymentStatus === 'EXPIRED',
  )
