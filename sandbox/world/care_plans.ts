import { supplements } from '../data/care_cards'
import { type CareCycle, type CareMember, daysPerCycle } from '../data/care_members'
import type { Localized } from '../data/localized'
import { RefusedCall } from '../replies'
import { thaiDay, thaiMidnight } from '../thai_midnight'

/** So long after the planned day a cycle may begin. */
const MAX_DELAY = 14

/** What to take on which day of a cycle. */
export function planOf(careMember: CareMember, cycle: CareCycle, say: (text: Localized) => string) {
  const days = Array.from({ length: daysPerCycle }, (_, index) => index + 1)
  const morning = supplements.morning.map(say)
  return {
    ...startOf(careMember, cycle),
    canEditStartCycle: cycle.trackingStatus === 'SUCCESS' && cycle.cycleStartDate >= thaiMidnight(),
    plan: Object.fromEntries(
      days.map((day) => [
        thaiDay(thaiMidnight(day - 1, cycle.cycleStartDate)),
        // A break in the evening each week.
        { day, morning, evening: day % 7 === 0 ? [] : supplements.evening.map(say) },
      ]),
    ),
  }
}

/** When a cycle runs, and on which days it may begin instead. */
export function startOf(careMember: CareMember, cycle: CareCycle) {
  const { cycles } = careMember
  const place = cycles.indexOf(cycle)
  const next = cycles[place + 1]
  const { earliest, latest } = startRangeOf(careMember, cycle)
  return {
    cycleData: {
      cycleId: cycle.cycleId,
      currentCycleNo: cycle.period,
      totalCycle: careMember.cycle,
      cycleStartDate: thaiDay(cycle.cycleStartDate),
      cycleEndDate: thaiDay(cycle.cycleEndDate),
      previousCycleId: cycles[place - 1]?.cycleId ?? null,
      nextCycleId: next?.cycleId ?? null,
      canViewNextCycle: next?.trackingStatus === 'SUCCESS',
    },
    availableDate: { startDate: thaiDay(earliest), endDate: thaiDay(latest) },
  }
}

/** Lets a cycle begin on this day. */
export function moveStart(careMember: CareMember, cycle: CareCycle, day: string): void {
  if (cycle.trackingStatus !== 'SUCCESS') throw new RefusedCall('PARCEL_ON_ITS_WAY')
  const from = thaiMidnight(0, `${day}T00:00:00+07:00`)
  const { earliest, latest } = startRangeOf(careMember, cycle)
  if (from < earliest || from > latest) throw new RefusedCall('DATE_NOT_AVAILABLE')
  cycle.cycleStartDate = from
  cycle.cycleEndDate = thaiMidnight(daysPerCycle - 1, from)
  cycle.cycleStatus = from <= thaiMidnight() ? 'ONGOING' : 'PENDING'
}

/** One cycle is taken after the other. */
function startRangeOf({ cycles }: CareMember, cycle: CareCycle) {
  const taken = cycles.find((other) => other !== cycle && other.cycleStatus === 'ONGOING')
  const earliest = taken ? thaiMidnight(1, taken.cycleEndDate) : thaiMidnight()
  return { earliest, latest: thaiMidnight(MAX_DELAY, earliest) }
}
