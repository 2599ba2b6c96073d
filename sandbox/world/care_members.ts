/*
 * Stores the care subscriptions and answers questions about their bills and cycles. The lookups
 * treat the last matching bill as the newest, so new bills must go at the end of `bills`.
 */
import { type CareBill, type CareCycle, type CareMember, careMembers } from '../data/care_members'
import type { Member } from '../data/people'
import { RefusedCall } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { familyOf } from './profiles'
import { resettableState } from './resettable_state'

export const care = resettableState(() => ({ members: careMembers() }))

/** Throws if the subscription belongs to another account. */
export function ownCareMember(member: Member, careMemberId: number): CareMember {
  const found = care.members.find((careMember) => careMember.careMemberId === careMemberId)
  // Both failures give the same error, so the answer does not reveal that another account has this
  // subscription.
  if (found && familyOf(member).some(({ profileId }) => profileId === found.profileId)) return found
  throw new RefusedCall('SUBSCRIPTION_NOT_FOUND', 'This subscription does not exist.')
}

export function careMemberOfProfile(profileId: number): CareMember | undefined {
  return care.members.find((careMember) => careMember.profileId === profileId)
}

export function currentBillOf({ bills }: CareMember): CareBill | undefined {
  const periodBills = bills.filter((bill) => !bill.isUpgrade)
  // Skips expired bills unless nothing else is left. A paid bill followed by an expired one gives
  // the paid bill, and an empty list gives undefined.
  return periodBills.findLast(({ billingStatus }) => billingStatus !== 'EXPIRED') ?? periodBills.at(-1)
}

/**
 * Upgrade bills count here, unlike in `currentBillOf`, and the paid period may be over.
 */
export function paidBillOf({ bills }: CareMember): CareBill | undefined {
  return bills.findLast((bill) => bill.billingStatus === 'SUCCESS')
}

export function isSubscriptionActive(careMember: CareMember): boolean {
  const paid = paidBillOf(careMember)
  return !careMember.canceledBill && paid !== undefined && paid.endBillingDate >= thaiMidnight()
}

export function openCyclesOf({ cycles }: CareMember): CareCycle[] {
  return cycles.filter(({ cycleStatus }) => cycleStatus !== 'FINISH' && cycleStatus !== 'CANCELED')
}
