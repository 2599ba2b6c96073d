import i18next from 'i18next'
import { type DatePattern, formatDate } from '../core/date_format'
import { type Baht, DEFAULT_CURRENCY } from '../core/money'
import { fixedNumber, numberFormat } from '../core/number_format'
import type { ServerDate } from '../core/server_date'
import { logError } from '../telemetry/error_log'
import { currentLanguage } from './texts'

export function greeting(firstName: string): string {
  const hasName = firstName !== '' && firstName !== 'Guest'
  return hasName ? i18next.t('greeting.member', { name: firstName }) : i18next.t('greeting.guest')
}

/** Thai dates have Buddhist years: 2024 becomes 2567. */
export const dateText = (date: ServerDate, pattern: DatePattern): string => formatDate(date, pattern, currentLanguage())

interface DateTimeOptions {
  /** If false, the text has only the month and the year: "Jan 24" instead of "05 Jan 24". */
  readonly isGetDate?: boolean
  /** If false, the format is "05 January 2024" instead of "05 Jan 24". */
  readonly isShortFormat?: boolean
  readonly dateWithTime?: boolean
}

/**
 * Formats a date as "05 Jan 24". Only the company's other teams use this function and the next one. In this app, use
 * `dateText`.
 */
export function dateTimeFormat(
  date: ServerDate,
  { isGetDate = true, isShortFormat = true, dateWithTime = false }: DateTimeOptions = {},
): string {
  const day = isGetDate ? 'dd ' : ''
  const time = dateWithTime ? ' HH:mm' : ''
  return formatDate(date, `${day}${isShortFormat ? 'MMM yy' : 'MMMM yyyy'}${time}`, currentLanguage())
}

export const formatDateTimeWithBuddhist = dateTimeFormat

/** Formats a period as "05 Jan 24 - 03 Feb 24". */
export const periodText = (start: ServerDate, end: ServerDate): string =>
  `${dateText(start, 'dd MMM yy')} - ${dateText(end, 'dd MMM yy')}`

/** Returns a date with the full year, such as "05 Jan 2024". */
export const dateInFull = (date: ServerDate): string => dateText(date, 'dd MMM yyyy')

/** Formats a period as "05 Jan 2024 - 03 Feb 2024". */
export const periodInFull = (start: ServerDate, end: ServerDate): string => `${dateInFull(start)} - ${dateInFull(end)}`

/** The shop uses Gregorian years in all languages. */
export const gregorianDate = (date: ServerDate, pattern: DatePattern): string =>
  formatDate(date, pattern, currentLanguage(), { isGregorian: true })

/** Returns "14:30" for today, or "05 Mar 2024 14:30" for another day. */
export function momentText(moment: number, format = dateText): string {
  const text = format({ moment, clock: 'device' }, 'dd MMM yyyy HH:mm')
  const isToday = new Date(moment).toDateString() === new Date().toDateString()
  return isToday ? text.slice(-5) : text.replaceAll(' ', '\u00A0')
}

export const bahtText = (amount: Baht): string => `฿\u00A0${numberFormat(amount)}`

interface CurrencyOptions {
  readonly decimalDigits?: number
  /** Shortens 1,234.00 to 1,234, but keeps 1,234.50. */
  readonly isHideDecimalZero?: boolean
  /** Omits the currency, except for rupiah. */
  readonly onlyNumber?: boolean
}

const currencyName = (currency: string): string => (currency === 'THB' ? i18next.t('unit.baht') : currency)

export const CurrencyFormat = {
  /** Returns a price with a space at the end, such as "1,234.50 THB ". */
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
    return `${number} ${currency === null ? DEFAULT_CURRENCY : currencyName(currency)} `
  },
}

/** Returns a price such as "1,290 THB" or "24.90 EUR", with a non-breaking space. */
export const priceText = (amount: number | null | undefined, currency: string | null): string =>
  CurrencyFormat.format(amount ?? 0, currency, { decimalDigits: 2, isHideDecimalZero: true })
    .trim()
    .replace(' ', '\u00A0')
