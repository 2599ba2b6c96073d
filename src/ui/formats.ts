import i18next from 'i18next'
import { type DatePattern, formatDate } from '../core/date_format'
import type { Baht } from '../core/money'
import { fixedNumber, numberFormat } from '../core/number_format'
import type { ServerDate } from '../core/server_date'
import { logError } from '../telemetry/error_log'
import { currentLanguage } from './texts'
import { breakOnlyAtSpaces } from './whole_words'

/*
 * Formats names, dates and prices in the language of the app. Thai dates have Thai months and Buddhist years.
 */

/** Returns "Hello, Anna", or only "Hello" for users without a name. Their `firstName` is empty or "Guest". */
export function greeting(firstName: string): string {
  const hasName = firstName !== '' && firstName !== 'Guest'
  return hasName ? i18next.t('greeting.member', { name: firstName }) : i18next.t('greeting.guest')
}

interface DateTimeOptions {
  /** If false, the day of the month is omitted: "January 2024". */
  readonly isGetDate?: boolean
  /** If false, the format is "05 January 2024" instead of "05 Jan 24". */
  readonly isShortFormat?: boolean
  readonly dateWithTime?: boolean
}

export function dateTimeFormat(
  date: ServerDate,
  { isGetDate = true, isShortFormat = true, dateWithTime = false }: DateTimeOptions = {},
): string {
  const day = isGetDate ? 'dd ' : ''
  const time = dateWithTime ? ' HH:mm' : ''
  return formatDate(date, `${day}${isShortFormat ? 'MMM yy' : 'MMMM yyyy'}${time}`, currentLanguage())
}

/** The same function as `dateTimeFormat`. Other teams of the company know it under this name. */
export const formatDateTimeWithBuddhist = dateTimeFormat

/** Joins two dates with a dash. A line can break next to the dash, but not inside a date. */
const dateRange = (start: string, end: string): string =>
  [start, end].map((date) => breakOnlyAtSpaces(date).replaceAll(' ', '\u00A0')).join(' - ')

/** Formats a period as "05 Jan 24 - 03 Feb 24". */
export const periodText = (start: ServerDate, end: ServerDate): string =>
  dateRange(formatDateTimeWithBuddhist(start), formatDateTimeWithBuddhist(end))

/**
 * Formats a date as "05 Jan 2024", or in Thai as "05 ม.ค. 2567". For bills and expiry dates, which need the full year.
 */
export const dateInFull = (date: ServerDate): string => formatDate(date, 'dd MMM yyyy', currentLanguage())

/** Formats a timestamp in milliseconds as "14:30" if it is today, and as "05 Mar 2024 14:30" if it is another day. */
export function momentText(moment: number): string {
  const text = gregorianDate({ moment, clock: 'device' }, 'dd MMM yyyy HH:mm')
  return new Date(moment).toDateString() === new Date().toDateString() ? text.slice(-5) : text
}

/** Formats a date with a Gregorian year in all languages. For checkouts and receipts, because banks do the same. */
export const gregorianDate = (date: ServerDate, pattern: DatePattern): string =>
  formatDate(date, pattern, currentLanguage(), { isGregorian: true })

/** Formats a period as "05 Jan 2024 - 03 Feb 2024", with Gregorian years in all languages. */
export const gregorianPeriod = (start: ServerDate, end: ServerDate): string =>
  dateRange(gregorianDate(start, 'dd MMM yyyy'), gregorianDate(end, 'dd MMM yyyy'))

/** Formats a price as "฿ 1,490" or "฿ 1,290.5". No line break is possible after the "฿". */
export const bahtText = (amount: Baht): string => `฿\u00A0${numberFormat(amount)}`

interface CurrencyOptions {
  readonly decimalDigits?: number
  /** Shortens 1,234.00 to 1,234, but keeps 1,234.50. */
  readonly isHideDecimalZero?: boolean
  /** Omits the currency, except for rupiah. */
  readonly onlyNumber?: boolean
}

export const currencyName = (currency: string): string => (currency === 'THB' ? i18next.t('unit.baht') : currency)

export const CurrencyFormat = {
  /** Returns a price such as "1,234.50 THB " with a trailing space, or "Rp 1.234,50" for rupiah. */
  format(
    amount: number,
    currency: string | null,
    { decimalDigits = 0, isHideDecimalZero = false, onlyNumber = false }: CurrencyOptions = {},
  ): string {
    if (currency === null) void logError('Currency is null in CurrencyFormat', new Error().stack)
    const isWhole = Number(amount.toFixed(decimalDigits)) % 1 === 0
    const number = fixedNumber(amount, isHideDecimalZero && isWhole ? 0 : decimalDigits)
    if (currency === 'IDR') return `Rp ${number.replace(/[,.]/g, (mark) => (mark === ',' ? '.' : ','))}`
    if (onlyNumber) return number
    return `${number} ${currency === null ? 'THB' : currencyName(currency)} `
  },
}
