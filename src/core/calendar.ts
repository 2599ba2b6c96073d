import { type PlainDay, plusDays, readDate, type ServerDate } from './server_date'

/** For 15 January and 2 March, returns 1 January, 1 February and 1 March. */
export function monthsBetween(first: ServerDate, last: ServerDate): PlainDay[] {
  const count = Math.max(0, monthNumber(last) - monthNumber(first)) + 1
  const { year, month } = readDate(first)
  return Array.from({ length: count }, (_, index) => firstOfMonth(year, month + index))
}

/** Returns full weeks from Sunday to Saturday, which can include days of other months. */
export function weeksOf(month: ServerDate): PlainDay[][] {
  const { year, month: number } = readDate(month)
  const first = firstOfMonth(year, number)
  const next = Date.parse(firstOfMonth(year, number + 1).day)
  const weeks: PlainDay[][] = []
  let day = plusDays(first, -weekday(first))
  while (Date.parse(day.day) < next) {
    const sunday = day
    weeks.push(Array.from({ length: 7 }, (_, index) => plusDays(sunday, index)))
    day = plusDays(sunday, 7)
  }
  return weeks
}

export const isSameMonth = (a: ServerDate, b: ServerDate): boolean => monthNumber(a) === monthNumber(b)

/** Returns a number from 0 for Sunday to 6 for Saturday. */
export function weekday(date: ServerDate): number {
  const { year, month, day } = readDate(date)
  return new Date(Date.UTC(year, month - 1, day)).getUTCDay()
}

export function yearsBetween(earlier: ServerDate, later: ServerDate): number {
  const [from, to] = [readDate(earlier), readDate(later)]
  const isBeforeAnniversary = to.month < from.month || (to.month === from.month && to.day < from.day)
  return to.year - from.year - (isBeforeAnniversary ? 1 : 0)
}

function monthNumber(date: ServerDate): number {
  const { year, month } = readDate(date)
  return year * 12 + month
}

const firstOfMonth = (year: number, month: number): PlainDay => ({
  day: new Date(Date.UTC(year, month - 1, 1)).toISOString().slice(0, 10),
})
