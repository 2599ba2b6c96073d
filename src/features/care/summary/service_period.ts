import type { CareMemberProfile } from '../../../api/care/registration'
import { getDateWithoutTime } from '../../../core/date_format'
import { plusDays } from '../../../core/server_date'
import { type CarePackage, carePackages } from '../../../session/care_package'
import { gregorianPeriod } from '../../../ui/formats'

interface Order {
  readonly package: CarePackage | null
  readonly cycle?: number | null
}

/** When a member would have the new package; null for somebody without one. */
export function servicePeriodText(
  { package: wanted, cycle }: Order,
  profile: CareMemberProfile | null | undefined,
  daysOfCycle: number,
): string | null {
  if (!profile?.currentPackage) return null
  const { currentPackage, cycleStartDate, cycleEndDate, cycleNo, remainCycle, billingEndDate } = profile
  if (!cycleStartDate || !cycleEndDate || cycle == null) return ''
  const isHigher = wanted !== null && carePackages.indexOf(wanted) > carePackages.indexOf(currentPackage)
  if (isHigher && cycle === cycleNo && remainCycle !== 0) {
    return gregorianPeriod(cycleStartDate, cycleEndDate)
  }
  // What is paid now begins when the months that are paid are over.
  const days = daysOfCycle * cycle
  if (!billingEndDate) return gregorianPeriod(getDateWithoutTime(), plusDays(getDateWithoutTime(), days))
  return gregorianPeriod(plusDays(billingEndDate, 1), plusDays(billingEndDate, days))
}
