import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { getDateWithoutTime } from '../../../core/date_format'
import { dayText, type ServerDate } from '../../../core/server_date'
import type { CarePackage } from '../../../session/care_package'

/** From the day after the last one on. */
export const hasEnded = (lastDay: ServerDate | null): boolean =>
  lastDay !== null && dayText(lastDay) < dayText(getDateWithoutTime())

/** No bill follows the months that are paid: the member has cancelled, or they come from a voucher. */
export const endsWithoutBill = ({ paymentStatus, isRecurring, endBillingCycle }: CareSubscriptionMember): boolean =>
  (paymentStatus === 'EXPIRED' || isRecurring === false) && !hasEnded(endBillingCycle)

/** Somebody who was a member before can go on. */
export function isRenewalDue(careMember: CareSubscriptionMember | null): boolean {
  if (careMember?.paymentStatus !== 'EXPIRED') return false
  return careMember.isConsultComplete !== null && hasEnded(careMember.endBillingCycle)
}

/** What the member has, or loses unless the open bill is paid. */
export function packageOf(careMember: CareSubscriptionMember | null): CarePackage | null {
  const { isSubscriptionActive, isConsultComplete, paymentStatus, packageName = null } = careMember ?? {}
  const isMember = typeof isConsultComplete === 'boolean' && (paymentStatus === 'PENDING' || paymentStatus === 'FAILED')
  return isSubscriptionActive || isMember ? packageName : null
}

/** A member with a package below the highest. What is not known counts as true. */
export function canUpgrade(careMember: CareSubscriptionMember | null): boolean {
  if (!careMember?.packageName || careMember.packageName === 'gold') return false
  return careMember.isConsultComplete !== false && careMember.isSubscriptionActive !== false
}
