/** A timestamp in milliseconds, and the time zone in which the app shows it. */
export interface Moment {
  readonly moment: number
  readonly clock: 'thai' | 'utc' | 'device'
}

/** A date without a time, such as "2024-05-31". */
export interface PlainDay {
  readonly day: string
}

/** A date from the server. `readDate` returns its year, month and day in the right time zone. */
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

export function parseServerDate(text: string): ServerDate | undefined {
  const match = ISO_DATE.exec(text.trim())
  if (!match) return undefined
  const [, year, month, day, hour, minute, second = '0', fraction = '0', offset] = match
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

/** A time without a time zone counts as UTC. */
export function inThaiTime(date: ServerDate): ServerDate {
  if ('day' in date) return date
  return { moment: date.clock === 'device' ? fieldsAsUtc(date) : date.moment, clock: 'thai' }
}

export const isDeviceInThaiTime = (): boolean => -new Date().getTimezoneOffset() * 60_000 === THAI_OFFSET

export function inDeviceTime(date: ServerDate): ServerDate {
  return 'day' in date ? date : { ...date, clock: 'device' }
}

/** A date without a time becomes midnight on the phone. */
export function momentOf(date: ServerDate): Moment {
  if ('moment' in date) return date
  const { year, month, day } = readDate(date)
  return { moment: new Date(year, month - 1, day).getTime(), clock: 'device' }
}

export function readDate(date: ServerDate): DateFields {
  if ('day' in date) {
    const [year = 0, month = 0, day = 0] = date.day.split('-').map(Number)
    return { year, month, day, hour: 0, minute: 0, second: 0 }
  }
  const { moment, clock } = date
  if (clock === 'device') {
    const local = new Date(moment)
    return {
      year: local.getFullYear(),
      month: local.getMonth() + 1,
      day: local.getDate(),
      hour: local.getHours(),
      minute: local.getMinutes(),
      second: local.getSeconds(),
    }
  }
  const shifted = new Date(clock === 'thai' ? moment + THAI_OFFSET : moment)
  return {
    year: shifted.getUTCFullYear(),
    month: shifted.getUTCMonth() + 1,
    day: shifted.getUTCDate(),
    hour: shifted.getUTCHours(),
    minute: shifted.getUTCMinutes(),
    second: shifted.getUTCSeconds(),
  }
}

/** Returns a text such as "1990-03-05". */
export function dayText(date: ServerDate): string {
  return 'day' in date ? date.day : plainDay(readDate(date)).day
}

export function plainDay({ year, month, day }: Pick<DateFields, 'year' | 'month' | 'day'>): PlainDay {
  return { day: `${String(year).padStart(4, '0')}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}` }
}

/** A `PlainDay` counts as midnight. */
export function isBefore(earlier: ServerDate, later: ServerDate): boolean {
  if ('moment' in earlier && 'moment' in later) return earlier.moment < later.moment
  return fieldsAsUtc(earlier) < fieldsAsUtc(later)
}

/** Counts calendar days: from Monday 23:00 to Tuesday 01:00 is one day. */
export function daysBetween(earlier: ServerDate, later: ServerDate): number {
  return (Date.parse(dayText(later)) - Date.parse(dayText(earlier))) / DAY
}

export function plusDays(date: ServerDate, days: number): PlainDay {
  return { day: new Date(Date.parse(dayText(date)) + days * DAY).toISOString().slice(0, 10) }
}

/** Returns a text such as "05/03/1990", with the day first. */
export function birthdateText(date: ServerDate): string {
  return dayText(date).split('-').reverse().join('/')
}

export function parseBirthdate(text: string): ServerDate | undefined {
  return parseServerDate(text.split('/').reverse().join('-'))
}

function fieldsAsUtc(date: ServerDate): number {
  const { year, month, day, hour, minute, second } = readDate(date)
  return Date.UTC(year, month - 1, day, hour, minute, second)
}

function offsetOf(text: string): number {
  if (text.toUpperCase() === 'Z') return 0
  const minutes = Number(text.slice(1, 3)) * 60 + Number(text.slice(3).replace(':', '') || 0)
  return (text.startsWith('-') ? -minutes : minutes) * 60_000
}
