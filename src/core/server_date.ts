/** A moment, and the clock by which people read it. */
export interface Moment {
  readonly moment: number
  readonly clock: 'thai' | 'utc' | 'device'
}

/** A day without a time, such as 2024-05-31. It is the same day everywhere, and so has no moment to compare. */
export interface PlainDay {
  readonly day: string
}

/** A date of the server. Show the fields of `readDate`, never a moment in the phone's own zone. */
export type ServerDate = Moment | PlainDay

interface DateFields {
  readonly year: number
  readonly month: number
  readonly day: number
  readonly hour: number
  readonly minute: number
  readonly second: number
}

const DAY = 24 * 60 * 60 * 1000
const THAI_OFFSET = 7 * 60 * 60 * 1000
const ISO_DATE =
  /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2})(?:\.(\d{1,9}))?)?\s*(Z|[+-]\d{2}(?::?\d{2})?)?)?$/i

/** Reads an ISO 8601 text; undefined when it is none. */
export function parseServerDate(text: string): ServerDate | undefined {
  const found = ISO_DATE.exec(text.trim())
  if (!found) return undefined
  const [, year, month, day, hour, minute, second = '0', fraction = '0', offset] = found
  const date = [Number(year), Number(month) - 1, Number(day)] as const
  const time = [
    Number(hour ?? 0),
    Number(minute ?? 0),
    Number(second),
    Math.floor(Number(`0.${fraction}`) * 1000),
  ] as const
  const utc = Date.UTC(...date, ...time)
  if (Number.isNaN(utc)) return undefined
  if (hour === undefined) return { day: new Date(utc).toISOString().slice(0, 10) }
  if (offset === undefined) return { moment: new Date(...date, ...time).getTime(), clock: 'device' }
  return { moment: utc - offsetOf(offset), clock: 'utc' }
}

/** The same moment, read by the clocks of Thailand. A plain day stays the day it is. */
export function inThaiTime(date: ServerDate): ServerDate {
  return 'day' in date ? date : { ...date, clock: 'thai' }
}

/** Whether this phone shows the time of Thailand. */
export const hasThaiClock = (): boolean => -new Date().getTimezoneOffset() * 60_000 === THAI_OFFSET

/** The same moment, read by the clock of this phone. */
export function inDeviceTime(date: ServerDate): ServerDate {
  return 'day' in date ? date : { ...date, clock: 'device' }
}

/** The fields to show: the same on every phone, except where the server named no zone. */
export function readDate(date: ServerDate): DateFields {
  if ('day' in date) {
    const [year = 0, month = 0, day = 0] = date.day.split('-').map(Number)
    return { year, month, day, hour: 0, minute: 0, second: 0 }
  }
  const { moment, clock } = date
  if (clock === 'device') {
    const here = new Date(moment)
    return {
      year: here.getFullYear(),
      month: here.getMonth() + 1,
      day: here.getDate(),
      hour: here.getHours(),
      minute: here.getMinutes(),
      second: here.getSeconds(),
    }
  }
  const there = new Date(clock === 'thai' ? moment + THAI_OFFSET : moment)
  return {
    year: there.getUTCFullYear(),
    month: there.getUTCMonth() + 1,
    day: there.getUTCDate(),
    hour: there.getUTCHours(),
    minute: there.getUTCMinutes(),
    second: there.getUTCSeconds(),
  }
}

/** The day as the server takes it: 1990-03-05. Such texts stand in the order of their days. */
export function dayText(date: ServerDate): string {
  return 'day' in date ? date.day : plainDay(readDate(date)).day
}

export function plainDay({ year, month, day }: Pick<DateFields, 'year' | 'month' | 'day'>): PlainDay {
  return { day: `${String(year).padStart(4, '0')}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}` }
}

/** A day without a time begins at midnight, by the clock of the date to which it is compared. */
export function isBefore(earlier: ServerDate, later: ServerDate): boolean {
  if ('moment' in earlier && 'moment' in later) return earlier.moment < later.moment
  const [first, second] = [earlier, later].map((date) => {
    const { year, month, day, hour, minute, second } = readDate(date)
    return Date.UTC(year, month - 1, day, hour, minute, second)
  })
  return Number(first) < Number(second)
}

/** Days from one date to the next on the calendar, whatever the time. */
export function daysBetween(earlier: ServerDate, later: ServerDate): number {
  return (Date.parse(dayText(later)) - Date.parse(dayText(earlier))) / DAY
}

export function plusDays(date: ServerDate, days: number): PlainDay {
  return { day: new Date(Date.parse(dayText(date)) + days * DAY).toISOString().slice(0, 10) }
}

/** A birth date as forms show it: 05/03/1990. */
export function birthdateText(date: ServerDate): string {
  return dayText(date).split('-').reverse().join('/')
}

export function parseBirthdate(text: string): ServerDate | undefined {
  return parseServerDate(text.split('/').reverse().join('-'))
}

function offsetOf(text: string): number {
  if (text.toUpperCase() === 'Z') return 0
  const minutes = Number(text.slice(1, 3)) * 60 + Number(text.slice(3).replace(':', '') || 0)
  return (text.startsWith('-') ? -minutes : minutes) * 60_000
}
