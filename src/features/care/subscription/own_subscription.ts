import type { CarePackageData } from '../../../api/care/package_catalog'
import type { CareSubscriptionData, CareSubscriptionMember } from '../../../api/care/subscription'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted } from '../../../api/load_and_send'
import { userRepository } from '../../../session/user_repository'

export type OwnSubscription = CareSubscriptionData & { readonly careMember: CareSubscriptionMember }

export function ownCareMemberId(): number {
  const { careMemberId } = userRepository
  if (careMemberId === null) throw new Error('There is no subscription')
  return careMemberId
}

export async function findSubscription(subscriptions: CareSubscriptionRepository): Promise<OwnSubscription> {
  const found = accepted(await subscriptions.getSubscription(ownCareMemberId()))
  if (!found?.careMember) throw new Error('The subscription has no member')
  return { ...found, careMember: found.careMember }
}

export const lastCardDigits = ({ omiseTokenDetail }: CareSubscriptionMember): string | null =>
  omiseTokenDetail?.lastDigits || null

/** Number of months that the next bill covers, and their price. */
export interface NextMonths {
  readonly cycle: number
  readonly totalAmount: number | null
}

export function nextMonthsOf(
  { careMember, currentBilling, lastCancelBilling }: OwnSubscription,
  allPackages: readonly CarePackageData[],
): NextMonths {
  const cycle = careMember.cycle ?? currentBilling?.cycleNo ?? 1
  const plans = allPackages.find(({ name }) => name === careMember.packageName)?.cycle
  const price = plans?.find((plan) => plan.cycle === cycle)?.price
  // Don't use `currentBilling.totalAmount`. It may contain a discount that does not apply to the next bill.
  return { cycle, totalAmount: lastCancelBilling?.totalAmount || price || null }
}
