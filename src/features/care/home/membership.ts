import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { getDateWithoutTime } from '../../../core/date_format'
import { dayText, type ServerDate } from '../../../core/server_date'

/** True from the day after `lastDay`. */
export const hasEnded = (lastDay: ServerDate | null): boolean =>
  lastDay !== null && dayText(lastDay) < dayText(getDateWithoutTime())

/** Returns the label for the last paid day. If `isExpired` is true, show "Expired" instead of the day. */
export function billingLabelOf({ paymentStatus, isRecurring, endBillingCycle }: CareSubscriptionMember) {
  const isExpired = hasEnded(endBillingCycle)
  // The member has canceled the subscription or used a voucher.
  const hasNoNextBill = paymentStatus === 'EXPIRED' || isRecurring === false
  return { label: hasNoNextBill && !isExpired ? 'paidUntil' : 'nextBillingDate', isExpired } as const
}

export function isRenewalDue(careMember: CareSubscriptionMember | null): boolean {
  if (careMember?.paymentStatus !== 'EXPIRED') return false
  return careMember.isConsultComplete !== null && hasEnded(careMember.endBillingCycle)
}

/**
 * True if the member can change to a higher package. If the server has not sent `isConsultComplete` or
 * `isSubscriptionActive`, the missing value counts as true.
 */
export function canUpgrade(careMember: CareSubscriptionMember | null): boolean {
  if (!careMember?.packageName || careMember.packageName === 'gold') return false
  return careMember.isConsultComplete !== false && careMember.isSubscriptionActive !== false
}
