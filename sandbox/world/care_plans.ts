/*
 * Describes the schedule of a delivery cycle and lets a member move its start. `supplementPlanOf`
 * extends `cycleScheduleOf` with the daily supplements. The schedule and `rescheduleCycle` share
 * `startRangeOf`, so the dates offered are the same ones that are accepted.
 */
import { supplements } from '../data/care_cards'
import { type CareCycle, type CareMember, daysPerCycle } from '../data/care_members'
import type { Localized } from '../data/localized'
import { RefusedCall } from '../replies'
import { thaiDay, thaiMidnight } from '../thai_midnight'

const MAX_DELAY_DAYS = 14

/**
 * The plan has one entry per day, keyed by its Thai date. Day 1 is the start date itself, hence
 * `day - 1`. Days 7, 14, 21 and so on have no evening supplements.
 */
export function supplementPlanOf(careMember: CareMember, cycle: CareCycle, translate: (text: Localized) => string) {
  const days = Array.from({ length: daysPerCycle }, (_, index) => index + 1)
  const morning = supplements.morning.map(translate)
  return {
    ...cycleScheduleOf(careMember, cycle),
    canEditStartCycle: cycle.trackingStatus === 'SUCCESS' && cycle.cycleStartDate >= thaiMidnight(),
    plan: Object.fromEntries(
      days.map((day) => [
        thaiDay(thaiMidnight(day - 1, cycle.cycleStartDate)),
        { day, morning, evening: day % 7 === 0 ? [] : supplements.evening.map(translate) },
      ]),
    ),
  }
}

export function cycleScheduleOf(careMember: CareMember, cycle: CareCycle) {
  const { cycles } = careMember
  // Compares by identity, so `cycle` must be the object from `careMember.cycles` and not a copy.
  const index = cycles.indexOf(cycle)
  const next = cycles[index + 1]
  const { earliest, latest } = startRangeOf(careMember, cycle)
  return {
    cycleData: {
      cycleId: cycle.cycleId,
      currentCycleNo: cycle.period,
      totalCycle: careMember.cycle,
      cycleStartDate: thaiDay(cycle.cycleStartDate),
      cycleEndDate: thaiDay(cycle.cycleEndDate),
      previousCycleId: cycles[index - 1]?.cycleId ?? null,
      nextCycleId: next?.cycleId ?? null,
      canViewNextCycle: next?.trackingStatus === 'SUCCESS',
    },
    availableDate: { startDate: thaiDay(earliest), endDate: thaiDay(latest) },
  }
}

export function rescheduleCycle(careMember: CareMember, cycle: CareCycle, day: string): void {
  // The start can move only after the parcel has arrived.
  if (cycle.trackingStatus !== 'SUCCESS') throw new RefusedCall('PARCEL_ON_ITS_WAY')
  const from = thaiMidnight(0, `${day}T00:00:00+07:00`)
  const { earliest, latest } = startRangeOf(careMember, cycle)
  // Both ends of the range are allowed. The check comes before the assignments, so a refused date
  // leaves the cycle unchanged.
  if (from < earliest || from > latest) throw new RefusedCall('DATE_NOT_AVAILABLE')
  cycle.cycleStartDate = from
  cycle.cycleEndDate = thaiMidnight(daysPerCycle - 1, from)
  // A cycle that starts today is ongoing at once, while a later start makes it pending again.
  cycle.cycleStatus = from <= thaiMidnight() ? 'ONGOING' : 'PENDING'
}

function startRangeOf({ cycles }: CareMember, cycle: CareCycle) {
  // Leaves out the cycle itself, which would otherwise block its own new date. If another cycle
  // runs until 10 May, the range is 11 to 25 May.
  const ongoing = cycles.find((other) => other !== cycle && other.cycleStatus === 'ONGOING')
  const earliest = ongoing ? thaiMidnight(1, ongoing.cycleEndDate) : thaiMidnight()
  return { earliest, latest: thaiMidnight(MAX_DELAY_DAYS, earliest) }
}
