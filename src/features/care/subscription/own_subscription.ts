import type { CareSubscriptionData, CareSubscriptionMember } from '../../../api/care/subscription'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { userRepository } from '../../../session/user_repository'

export type OwnSubscription = CareSubscriptionData & { readonly careMember: CareSubscriptionMember }

/** Of the current profile; fails for those without Care. */
export function ownCareMemberId(): number {
  const { careMemberId } = userRepository
  if (careMemberId === null) throw new Error('There is no subscription')
  return careMemberId
}

export async function findSubscription(
  subscriptions: CareSubscriptionRepository,
  careMemberId = ownCareMemberId(),
): Promise<OwnSubscription> {
  const found = accepted(await subscriptions.getSubscription(careMemberId))
  if (!found?.careMember) throw new Error('The subscription has no member')
  return { ...found, careMember: found.careMember }
}
