import { inBaht } from '../core/money'
import { CoinFormat, compactNumber, numberFormat } from '../core/number_format'
import { parseServerDate, type ServerDate } from '../core/server_date'
import { mapVarToString, toCapitalized } from '../core/text_format'
import {
  bahtText,
  CurrencyFormat,
  dateText,
  dateTimeFormat,
  formatDateTimeWithBuddhist,
  greeting,
  gregorianDate,
} from './formats'
import { showLanguage } from './texts'

const price = { decimalDigits: 2, isHideDecimalZero: true }

test.each([
  [1234.5, 'THB', 'th', price, '1,234.50 บาท '],
  [1234, 'THB', 'th', price, '1,234 บาท '],
  [1234, 'THB', 'zh-HK', { decimalDigits: 2 }, '1,234.00 THB '],
  [0, 'THB', 'en', price, '0 THB '],
  [12.3, 'KRW', 'en', price, '12.30 KRW '],
  [12.999, 'THB', 'en', { ...price, onlyNumber: true }, '13'],
  [1999.5, 'THB', 'en', {}, '2,000 THB '],
  [1000000, 'IDR', 'th', price, 'Rp 1.000.000'],
  [1234.5, 'IDR', 'en', { ...price, onlyNumber: true }, 'Rp 1.234,50'],
  [-1500, null, 'th', {}, '-1,500 THB '],
] as const)('formats %d %s in %s with %j', async (amount, currency, language, options, expected) => {
  await showLanguage(language)
  expect(CurrencyFormat.format(amount, currency, options)).toBe(expected)
})

test('prices in baht include the satang', () => {
  expect([1290, 1290.5, 0, inBaht(99_900), inBaht(100_050)].map(bahtText)).toEqual([
    '฿\u00A01,290',
    '฿\u00A01,290.5',
    '฿\u00A00',
    '฿\u00A0999',
    '฿\u00A01,000.5',
  ])
})

test('formats dates in the language of the app', async () => {
  const date = parseServerDate('2024-01-05T14:30') as ServerDate
  const texts = () => [
    formatDateTimeWithBuddhist(date),
    formatDateTimeWithBuddhist(date, { isGetDate: false, isShortFormat: false }),
    dateTimeFormat(date, { dateWithTime: true }),
    dateTimeFormat(date, { dateWithTime: true, isShortFormat: false }),
    dateText(date, 'dd MMM yyyy, HH:mm'),
    gregorianDate(date, 'dd MMM yyyy, HH:mm'),
  ]
  await showLanguage('th')
  expect(texts()).toEqual([
    '05 ม.ค. 67',
    'มกราคม 2567',
    '05 ม.ค. 67 14:30',
    '05 มกราคม 2567 14:30',
    '05 ม.ค. 2567, 14:30',
    '05 ม.ค. 2024, 14:30',
  ])
  await showLanguage('en')
  expect(texts()).toEqual([
    '05 Jan 24',
    'January 2024',
    '05 Jan 24 14:30',
    '05 January 2024 14:30',
    '05 Jan 2024, 14:30',
    '05 Jan 2024, 14:30',
  ])
})

test('greets members by name and guests without a name', async () => {
  await showLanguage('th')
  expect(['มาลี', 'Guest', ''].map(greeting)).toEqual(['สวัสดี คุณมาลี', 'สวัสดี', 'สวัสดี'])
})

test('formats coins and other numbers', () => {
  expect([0, 100, 1200, 1234.5, 1234567.891, -1000].map(numberFormat)).toEqual([
    '0',
    '100',
    '1,200',
    '1,234.5',
    '1,234,567.89',
    '-1,000',
  ])
  expect([1200, 12.5].map(CoinFormat.format)).toEqual(['1,200', '12.50'])
  expect([0, 940, 1234, 42_180, 999_999].map(compactNumber)).toEqual(['0', '940', '1.23K', '42.2K', '1M'])
})

test('fills values into texts and capitalizes words', () => {
  expect(mapVarToString('$name, $name! $goal', { name: '$&', goal: 'sleep' })).toBe('$&, $&! sleep')
  expect(['', 'a', 'sILVER'].map(toCapitalized)).toEqual(['', 'A', 'Silver'])
})
