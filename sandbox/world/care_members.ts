import { type CareBill, type CareCycle, type CareMember, careMembers } from '../data/care_members'
import type { Member } from '../data/people'
import { RefusedCall } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { partOfWorld } from './parts'
import { familyOf } from './profiles'

/** Whoever has or had a Care subscription. */
export const care = partOfWorld(() => ({ members: careMembers() }))

/** Nobody reaches the subscription of another family. */
export function ownCareMember(member: Member, careMemberId: number): CareMember {
  const found = care.members.find((careMember) => careMember.careMemberId === careMemberId)
  if (found && familyOf(member).some(({ profileId }) => profileId === found.profileId)) return found
  throw new RefusedCall('SUBSCRIPTION_NOT_FOUND', 'This subscription does not exist.')
}

export function careMemberOfProfile(profileId: number): CareMember | undefined {
  return care.members.find((careMember) => careMember.profileId === profileId)
}

/** The bill of the present months, or of the next ones when that is already due. */
export function currentBillOf({ bills }: CareMember): CareBill | undefined {
  const ofMonths = bills.filter((bill) => !bill.isUpgrade)
  return ofMonths.findLast(({ billingStatus }) => billingStatus !== 'EXPIRED') ?? ofMonths.at(-1)
}

/** The bill that paid for the present months. */
export function paidBillOf({ bills }: CareMember): CareBill | undefined {
  return bills.findLast((bill) => bill.billingStatus === 'SUCCESS')
}

/** Whether another bill follows once the months that are paid are over. */
export function isSubscriptionActive(careMember: CareMember): boolean {
  const paid = paidBillOf(careMember)
  return !careMember.cancelledBill && paid !== undefined && paid.endBillingDate >= thaiMidnight()
}

/** The months that still bring a parcel or are being taken, the present one first. */
export function openCyclesOf({ cycles }: CareMember): CareCycle[] {
  return cycles.filter(({ cycleStatus }) => cycleStatus !== 'FINISH' && cycleStatus !== 'CANCELED')
}
