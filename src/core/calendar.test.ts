import { monthsBetween, weeksOf } from './calendar'

const texts = (days: readonly { readonly day: string }[]) => days.map(({ day }) => day)

test('lists the months between two dates, across the end of a year', () => {
  const between = (first: string, last: string) => texts(monthsBetween({ day: first }, { day: last }))
  expect(between('2026-12-31', '2027-02-01')).toEqual(['2026-12-01', '2027-01-01', '2027-02-01'])
  expect(between('2027-05-20', '2027-05-02')).toEqual(['2027-05-01'])
})

test.each([
  // February 2026 has exactly four weeks, from Sunday to Saturday.
  ['2026-02-10', 4, '2026-02-01', '2026-02-28'],
  ['2028-02-01', 5, '2028-01-30', '2028-03-04'],
  ['2027-01-31', 6, '2026-12-27', '2027-02-06'],
  // Daylight saving time starts or ends in these months.
  ['2027-03-01', 5, '2027-02-28', '2027-04-03'],
  ['2026-11-01', 5, '2026-11-01', '2026-12-05'],
])('splits the month of %s into %d weeks, from %s to %s', (month, count, first, last) => {
  const weeks = weeksOf({ day: month })
  const days = texts(weeks.flat())
  expect([weeks.length, days[0], days.at(-1)]).toEqual([count, first, last])
  expect(new Set(days).size).toBe(count * 7)
})
