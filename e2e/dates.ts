import { thaiDay, thaiMidnight } from '../sandbox/thai_midnight'
import { type DatePattern, formatDate } from '../src/core/date_format'

/** Returns the date `days` days from today, in the format of the app: "05 Jan 2024". */
export const dateIn = (days: number, pattern: DatePattern = 'dd MMM yyyy'): string =>
  formatDate({ day: thaiDay(thaiMidnight(days)) }, pattern, 'en')
