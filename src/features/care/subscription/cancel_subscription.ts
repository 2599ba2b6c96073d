import type { CareSubscriptionData } from '../../../api/care/subscription'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { sendOrCheck } from '../../../api/lost_response'
import { deepEqual } from '../../../core/deep_equal'

/**
 * Also succeeds if the subscription was already canceled.
 *
 * @param seen The subscription that the member saw before the cancellation. Needed to find out whether the server has
 * canceled the subscription if the response gets lost.
 */
export const cancelSubscription = (
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
  seen: CareSubscriptionData | null = null,
): Promise<void> =>
  sendOrCheck(
    () => subscriptions.cancelSubscription(careMemberId),
    async () => {
      const { careMember, lastCancelBilling } = accepted(await subscriptions.getSubscription(careMemberId)) ?? {}
      if (careMember?.paymentStatus === 'EXPIRED') return true
      if (!seen) return false
      const isNewlyCanceled = lastCancelBilling != null && !deepEqual(lastCancelBilling, seen.lastCancelBilling)
      return isNewlyCanceled || (careMember?.isRecurring === false && seen.careMember?.isRecurring !== false)
    },
  )
