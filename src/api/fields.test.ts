import { readDate } from '../core/server_date'
import { phone } from '../platform/phone'
import * as f from './fields'
import { missingFields } from './missing_fields'
import { eachIfReadable } from './readable_fields'
import { readBody, readReply } from './reply'

const read = (field: f.Field, value?: unknown) =>
  readBody(f.model({ value: field }))(value === undefined ? {} : { value })

const tiers = ['standard', 'silver', 'healthProblems'] as const
const payments = { creditCard: 'CC', qrCode: 'QR' }
const partner = f.model({ name: f.text, visits: f.withDefault(f.int, 1) })

test.each<[string, f.Field, unknown, unknown]>([
  ['text', f.text, 'a', 'a'],
  ['a missing text', f.text, undefined, null],
  ['a default for null', f.withDefault(f.bool, false), null, false],
  ['a default for a missing key', f.withDefault(f.int, 10), undefined, 10],
  ['a number written with a fraction of zero', f.int, 1990.0, 1990],
  ['a nested object', partner, { name: 'Lab', other: 1 }, { name: 'Lab', visits: 1 }],
  ['a missing object', partner, undefined, null],
  ['a list', f.listOf(partner), [{ visits: 2 }], [{ name: null, visits: 2 }]],
  ['a missing list', f.listOf(f.text), null, []],
  [
    'a map in its original order',
    f.mapOf(f.text),
    { TH: 'Thailand', HK: 'Hong Kong' },
    new Map([
      ['TH', 'Thailand'],
      ['HK', 'Hong Kong'],
    ]),
  ],
  ['a missing map', f.mapOf(f.text), undefined, new Map()],
  ['an enum name in another letter case', f.enumByName(tiers), 'HEALTHPROBLEMS', 'healthProblems'],
  ['an unknown enum name', f.enumByName(tiers), 'platinum', null],
  ['an enum text', f.enumByText(payments), 'QR', 'qrCode'],
  ['an enum text in another letter case', f.enumByText(payments), 'cc', null],
  ['a missing strict enum text', f.enumByKnownText(payments), undefined, null],
  ['an invalid lenient date', f.lenientDate, 'soon', null],
  ['a value of any type', f.anything, [1, { a: 2 }], [1, { a: 2 }]],
  ['a missing list as null', f.orNull(f.listOf(f.text)), null, null],
  ['a required but empty list', f.required(f.listOf(f.text)), [], []],
])('reads %s', (_, field, value, expected) => {
  expect(read(field, value).value).toEqual(expected)
})

test.each<[string, f.Field, unknown]>([
  ['a number instead of a text', f.text, 5],
  ['a fraction instead of a whole number', f.int, 1990.5],
  ['a text instead of a number', f.withDefault(f.int, 1), '2'],
  ['an object instead of a list', f.listOf(f.text), {}],
  ['null in a list', f.listOf(f.text), [null]],
  ['a missing required value', f.required(f.text), undefined],
  ['a missing required list', f.required(f.listOf(f.text)), undefined],
  ['an unknown strict enum text', f.enumByKnownText(payments), 'CASH'],
  ['an invalid date', f.serverDate, '31/12/2024'],
])('rejects %s', (_, field, value) => {
  expect(() => read(field, value)).toThrow()
})

test('reads a field from the first of its keys that has a value', () => {
  const logo = f.model({ url: f.fromKey(['logo_url', 'logo'], f.withDefault(f.text, 'none')) })
  const urlOf = (body: object) => readBody(logo)(body).url
  expect(urlOf({ logo: 'b', logo_url: 'a' })).toBe('a')
  expect(urlOf({ logo: 'b', logo_url: null })).toBe('b')
  expect(urlOf({ url: 'c' })).toBe('none')
  expect(() => urlOf({ logo_url: 1 })).toThrow()
})

test('treats the invalid fields in `eachIfReadable` as missing, and reports each of them once', () => {
  const card = f.model({
    id: f.int,
    ...eachIfReadable({ bankCode: f.fromKey('bank_code', f.text), isUsed: f.withDefault(f.bool, false) }),
  })
  const readCards = readBody(f.listOf(card))
  expect(readCards([{ id: 1, bank_code: 'B', isUsed: true }])).toEqual([{ id: 1, bankCode: 'B', isUsed: true }])
  const invalidCard = { id: 1, bank_code: 5, isUsed: 'yes' }
  const reportsBefore = phone.crashReports.length
  expect(readCards([invalidCard, invalidCard])).toEqual(Array(2).fill({ id: 1, bankCode: null, isUsed: false }))
  expect(phone.crashReports.slice(reportsBefore)).toHaveLength(2)
  expect(() => readCards([{ id: '1' }])).toThrow()
})

test('finds the fields of a reply that a model ignores', () => {
  const completeModel = f.model({
    at: f.serverDate,
    logoUrl: f.fromKey('logo_url', f.text),
    partners: f.listOf(partner),
  })
  const reply = { at: '2024-01-31', logo_url: 'a', partners: [{ name: 'Lab', visits: 2 }] }
  expect(missingFields(completeModel, reply)).toEqual([])
  const largerReply = { ...reply, url: 'b', partners: [{ id: 1, visits: 2 }] }
  expect(missingFields(completeModel, largerReply)).toEqual(['partners.0.id', 'url'])
})

test('reads dates in the right time zone', () => {
  const fieldsOf = (field: f.Field, value: string) => readDate(read(field, value).value as never)
  expect(fieldsOf(f.thaiDate, '2024-01-31T17:00:00.000Z')).toMatchObject({ year: 2024, month: 2, day: 1, hour: 0 })
  expect(fieldsOf(f.serverDate, '2024-01-31T17:00:00Z')).toMatchObject({ month: 1, day: 31, hour: 17 })
  expect(fieldsOf(f.serverDate, '1990-03-05')).toMatchObject({ year: 1990, month: 3, day: 5 })
})

test('a reply is successful only if its status is exactly "success"', () => {
  const readNames = readReply(f.listOf(f.text))
  expect(readNames({ status: 'success', data: ['a'] })).toEqual({
    status: 'success',
    data: ['a'],
    message: null,
    code: null,
    isSuccess: true,
  })
  expect(readNames({ status: 'SUCCESS' })).toMatchObject({ data: [], isSuccess: false })
  for (const body of ['', [], null, 7]) expect(() => readNames(body)).toThrow()
})
