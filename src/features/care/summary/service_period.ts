import type { CareMemberProfile } from '../../../api/care/registration'
import { getDateWithoutTime } from '../../../core/date_format'
import { daysBetween, plusDays, type ServerDate } from '../../../core/server_date'
import { type CarePackage, carePackages } from '../../../session/care_package'
import { periodInFull } from '../../../ui/formats'

interface Order {
  readonly package: CarePackage | null
  readonly cycle?: number | null
}

/**
 * Calculates the start and end date of the ordered package. Returns null if this is the first package of the profile:
 * the page then shows the dates from the server.
 */
export function servicePeriodText(
  { package: newPackage, cycle }: Order,
  profile: CareMemberProfile | null | undefined,
  daysOfCycle: number,
): string | null {
  if (!profile?.currentPackage) return null
  const { currentPackage, cycleStartDate, cycleEndDate, cycleNo, remainCycle, billingEndDate } = profile
  if (cycle == null) return ''
  const isHigher = newPackage !== null && carePackages.indexOf(newPackage) > carePackages.indexOf(currentPackage)
  if (isHigher && cycle === cycleNo && remainCycle !== 0 && cycleStartDate && cycleEndDate) {
    return periodInFull(cycleStartDate, cycleEndDate)
  }
  return periodInFull(...nextPeriod(billingEndDate, daysOfCycle * cycle))
}

/** Returns a period that starts on the day after `paidUntil`, or today if `paidUntil` is missing or in the past. */
export function nextPeriod(paidUntil: ServerDate | null, days: number): readonly [first: ServerDate, last: ServerDate] {
  const today = getDateWithoutTime()
  const first = paidUntil && daysBetween(today, paidUntil) >= 0 ? plusDays(paidUntil, 1) : today
  return [first, plusDays(first, days - 1)]
}
