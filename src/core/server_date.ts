/**
 * A date of the server: the true moment, and the clock by which people read it. Compare `moment` with now;
 * show the fields of `readDate`, never the moment in the phone's own zone. A day without a time is read
 * by the 'utc' clock, so that it is the same day everywhere.
 */
export interface ServerDate {
  readonly moment: number
  readonly clock: 'thai' | 'utc' | 'device'
}

export interface DateFields {
  readonly year: number
  readonly month: number
  readonly day: number
  readonly hour: number
  readonly minute: number
  readonly second: number
}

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
  if (hour === undefined) return { moment: utc, clock: 'utc' }
  if (offset === undefined) return { moment: new Date(...date, ...time).getTime(), clock: 'device' }
  return { moment: utc - offsetOf(offset), clock: 'utc' }
}

/** The same moment, read by the clocks of Thailand. A plain day stays the day it is. */
export function inThaiTime(date: ServerDate): ServerDate {
  return { ...date, clock: 'thai' }
}

/** The fields to show: the same on every phone, except where the server named no zone. */
export function readDate({ moment, clock }: ServerDate): DateFields {
  if (clock === 'device') {
    const date = new Date(moment)
    return {
      year: date.getFullYear(),
      month: date.getMonth() + 1,
      day: date.getDate(),
      hour: date.getHours(),
      minute: date.getMinutes(),
      second: date.getSeconds(),
    }
  }
  const date = new Date(clock === 'thai' ? moment + THAI_OFFSET : moment)
  return {
    year: date.getUTCFullYear(),
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    hour: date.getUTCHours(),
    minute: date.getUTCMinutes(),
    second: date.getUTCSeconds(),
  }
}

/** The day as the server takes it: 1990-03-05. */
export function dayText(date: ServerDate): string {
  const { year, month, day } = readDate(date)
  return `${String(year).padStart(4, '0')}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}`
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
