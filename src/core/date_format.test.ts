import { execFileSync } from 'node:child_process'
import { checkDateInPeriod, formatDate, spokenDay, timeStamp } from './date_format'
import { languages } from './language'
import { inThaiTime, parseServerDate, type ServerDate } from './server_date'

const dateOf = (text: string) => parseServerDate(text) as ServerDate

test.each([
  ['2024-01-05', 'dd MMM yy', 'th', '05 ม.ค. 67'],
  ['2024-01-15', 'dd MMM yy', 'en', '15 Jan 24'],
  ['2024-01-15', 'dd MMM yy', 'zh-HK', '2024年1月15日'],
  ['2057-05-01', 'MMM yy', 'th', 'พ.ค. 00'],
  ['2024-01-15', 'MMMM yyyy', 'th', 'มกราคม 2567'],
  ['2024-05-15', 'MMMM yyyy', 'zh-HK', '2024年5月'],
  ['2024-12-31T09:05', 'dd MMMM yyyy HH:mm', 'th', '31 ธันวาคม 2567 09:05'],
  ['2024-12-31T09:05', 'dd MMMM yyyy HH:mm', 'en', '31 December 2024 09:05'],
  ['2024-12-31T21:05', 'dd MMM yy HH:mm', 'zh-HK', '2024年12月31日 21:05'],
  ['2025-03-05T14:05', 'dd MMM yyyy hh:mm aa', 'en', '05 Mar 2025 02:05 PM'],
  ['2025-03-05T00:05', 'dd MMM yyyy hh:mm aa', 'en', '05 Mar 2025 12:05 AM'],
  ['2025-03-05T14:05', 'dd MMM yyyy hh:mm aa', 'th', '05 มี.ค. 2568 14:05'],
] as const)('formats %s as "%s" in the language %s: %s', (text, pattern, language, expected) => {
  expect(formatDate(dateOf(text), pattern, language)).toBe(expected)
})

test('uses the Buddhist year in Thai time stamps', () => {
  const date = dateOf('2024-01-05T14:30:00+07:00')
  expect((['en', 'th'] as const).map((language) => timeStamp(inThaiTime(date), language))).toEqual([
    '05/01/2024 14:30:00',
    '05/01/2567 14:30:00',
  ])
})

test('formats a date with its weekday', () => {
  const spoken = languages.map((language) => spokenDay(dateOf('2027-01-05'), language))
  expect(spoken).toEqual(['Tuesday 5 January 2027', 'วันอังคารที่ 5 มกราคม 2570', '2027年1月5日 星期二'])
})

test('excludes the start and the end of a period', () => {
  const period = { startDate: dateOf('2024-05-01'), endDate: dateOf('2024-05-31T08:00:00Z') }
  const isWithin = (text: string) => checkDateInPeriod(dateOf(text), period)
  const dates = [
    '2024-05-01',
    '2024-05-01T00:01:00Z',
    '2024-05-31',
    '2024-05-31T14:59:00+07:00',
    '2024-05-31T08:00:00Z',
  ]
  expect(dates.map(isWithin)).toEqual([false, true, true, true, false])
  expect(checkDateInPeriod(dateOf('2024-05-02'), { ...period, endDate: null })).toBe(false)
})

// The time zone of a process can't change, so each case starts a new process.
test.each(['Asia/Bangkok', 'America/New_York', 'Pacific/Kiritimati'])('shows the right day on a phone in %s', (TZ) => {
  const script = `
    const { formatDate, getDateWithoutTime } = require('./src/core/date_format.ts')
    const { inThaiTime, momentOf, parseServerDate } = require('./src/core/server_date.ts')
    const midnightInThailand = ['2024-01-31T17:00:00.000Z', '2024-01-31T17:00:00'].map(parseServerDate).map(inThaiTime)
    const midnightOnPhone = ['2024-02-01', '2024-02-01T00:00:00'].map(parseServerDate)
    const dates = [...midnightInThailand, ...midnightOnPhone, momentOf(parseServerDate('2024-02-01'))]
    const texts = [...dates, ...dates.map(getDateWithoutTime)].map((date) => formatDate(date, 'dd MMM yy HH:mm', 'th'))
    console.log([...new Set(texts)].join())`
  const printed = execFileSync(process.execPath, ['--require', 'tsx/cjs', '--eval', script], {
    env: { ...process.env, TZ },
  })
  expect(printed.toString().trim()).toBe('01 ก.พ. 67 00:00')
})
