import { weekday } from './calendar'
import { initLogger } from './console_log'
import type { Language } from './language'
import { dayText, isBefore, type PlainDay, readDate, type ServerDate } from './server_date'

const log = initLogger('reuse_function')

const EN_MONTHS = 'January February March April May June July August September October November December'.split(' ')
const TH_MONTHS = 'มกราคม กุมภาพันธ์ มีนาคม เมษายน พฤษภาคม มิถุนายน กรกฎาคม สิงหาคม กันยายน ตุลาคม พฤศจิกายน ธันวาคม'.split(' ')
const TH_MONTHS_SHORT = 'ม.ค. ก.พ. มี.ค. เม.ย. พ.ค. มิ.ย. ก.ค. ส.ค. ก.ย. ต.ค. พ.ย. ธ.ค.'.split(' ')
const EN_WEEKDAYS = 'Sunday Monday Tuesday Wednesday Thursday Friday Saturday'.split(' ')
const TH_WEEKDAYS = 'อาทิตย์ จันทร์ อังคาร พุธ พฤหัสบดี ศุกร์ เสาร์'.split(' ')
const TH_WEEKDAYS_SHORT = 'อา. จ. อ. พ. พฤ. ศ. ส.'.split(' ')
const ZH_WEEKDAYS = '日一二三四五六'.split('')

const ZH_MONTHS = EN_MONTHS.map((_, index) => `${index + 1}月`)

export function shortMonths(language: Language): readonly string[] {
  if (language === 'zh-HK') return ZH_MONTHS
  return language === 'th' ? TH_MONTHS_SHORT : EN_MONTHS.map((name) => name.slice(0, 3))
}

const BUDDHIST_ERA = 543

/** Example: "dd MMM yy hh:mm aa" stands for "05 Jan 24 02:30 PM". */
export type DatePattern =
  `${'dd ' | ''}${'MMM yy' | 'MMM yyyy' | 'MMMM yyyy'}${' HH:mm' | ', HH:mm' | ' - HH:mm' | ' hh:mm aa' | ''}`

/** The month names are in this file, because some phones don't have them in all three languages. */
export function formatDate(
  date: ServerDate,
  pattern: DatePattern,
  language: Language,
  { isGregorian = false }: { readonly isGregorian?: boolean } = {},
): string {
  const { year, month, day, hour, minute } = readDate(date)
  const isThai = language === 'th'
  const shownYear = String(isThai && !isGregorian ? year + BUDDHIST_ERA : year)
  const longMonth = (isThai ? TH_MONTHS : EN_MONTHS)[month - 1] ?? ''
  const time = `${twoDigits(hour)}:${twoDigits(minute)}`
  if (language === 'zh-HK') {
    const dayPart = pattern.startsWith('dd') ? `${day}日` : ''
    return `${year}年${month}月${dayPart}${pattern.includes(':mm') ? ` ${time}` : ''}`
  }
  const parts: Readonly<Record<string, string | undefined>> = {
    dd: twoDigits(day),
    MMM: isThai ? TH_MONTHS_SHORT[month - 1] : longMonth.slice(0, 3),
    MMMM: longMonth,
    yy: shownYear.slice(-2),
    yyyy: shownYear,
    'HH:mm': time,
    'hh:mm aa': isThai ? time : `${twoDigits(hour % 12 || 12)}:${twoDigits(minute)} ${hour < 12 ? 'AM' : 'PM'}`,
  }
  return pattern.replace(/HH:mm|hh:mm aa|\w+/g, (part) => parts[part] ?? part)
}

export function timeStamp(date: ServerDate, language: Language): string {
  const { year, month, day, hour, minute, second } = readDate(date)
  const shownYear = language === 'th' ? year + BUDDHIST_ERA : year
  return `${twoDigits(day)}/${twoDigits(month)}/${shownYear} ${[hour, minute, second].map(twoDigits).join(':')}`
}

export function weekdayNames(language: Language): readonly string[] {
  if (language === 'zh-HK') return ZH_WEEKDAYS
  return language === 'th' ? TH_WEEKDAYS_SHORT : EN_WEEKDAYS.map((name) => name.slice(0, 3))
}

/** Returns a text for screen readers, such as "Tuesday 5 January 2027". */
export function spokenDay(date: ServerDate, language: Language): string {
  const weekdayIndex = weekday(date)
  const dayOfMonth = readDate(date).day
  const monthAndYear = formatDate(date, 'MMMM yyyy', language)
  if (language === 'zh-HK') return `${monthAndYear}${dayOfMonth}日 星期${ZH_WEEKDAYS[weekdayIndex]}`
  if (language === 'th') return `วัน${TH_WEEKDAYS[weekdayIndex]}ที่ ${dayOfMonth} ${monthAndYear}`
  return `${EN_WEEKDAYS[weekdayIndex]} ${dayOfMonth} ${monthAndYear}`
}

export function getDateWithoutTime(date: ServerDate = { moment: Date.now(), clock: 'device' }): PlainDay {
  return { day: dayText(date) }
}

export function checkDateInPeriod(
  date: ServerDate | null,
  { startDate, endDate }: { readonly startDate: ServerDate | null; readonly endDate: ServerDate | null },
): boolean {
  if (date && startDate && endDate) return isBefore(startDate, date) && isBefore(date, endDate)
  log.error('startDate, endDate or date is null')
  return false
}

const twoDigits = (value: number): string => String(value).padStart(2, '0')
