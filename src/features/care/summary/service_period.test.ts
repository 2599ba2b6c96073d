import type { CareMemberProfile } from '../../../api/care/registration'
import { careMemberProfile } from '../../../api/care/registration'
import { readBody } from '../../../api/reply'
import { servicePeriodText } from './service_period'

const member = {
  currentPackage: 'silver',
  cycleNo: 3,
  remainCycle: 1,
  cycleStartDate: '2024-05-01T17:00:00.000Z',
  cycleEndDate: '2024-05-31T17:00:00.000Z',
  billingEndDate: '2024-06-29T17:00:00.000Z',
}

beforeAll(() => jest.useFakeTimers({ now: new Date(2024, 5, 10) }))
afterAll(() => jest.useRealTimers())

test.each<[string, object, { package?: CareMemberProfile['currentPackage']; cycle?: number | null }, string | null]>([
  ['somebody new', { currentPackage: null }, {}, null],
  ['a higher package for the same months, at once', {}, {}, '02 May 2024 - 01 Jun 2024'],
  ['the same for other months, later', {}, { cycle: 6 }, '01 Jul 2024 - 27 Dec 2024'],
  ['a lower package, later', {}, { package: 'standard' }, '01 Jul 2024 - 28 Sep 2024'],
  ['the last month, later', { remainCycle: 0 }, {}, '01 Jul 2024 - 28 Sep 2024'],
  ['months that end on an unknown day', { remainCycle: 0, billingEndDate: null }, {}, '10 Jun 2024 - 07 Sep 2024'],
  ['a cycle without its dates', { cycleEndDate: null }, {}, '01 Jul 2024 - 28 Sep 2024'],
  [
    'somebody whose months ended long ago, without any cycle',
    { remainCycle: 0, cycleStartDate: null, cycleEndDate: null, billingEndDate: '2023-06-29T17:00:00.000Z' },
    {},
    '10 Jun 2024 - 07 Sep 2024',
  ],
  [
    'months that end today',
    { remainCycle: 0, billingEndDate: '2024-06-09T17:00:00.000Z' },
    {},
    '11 Jun 2024 - 08 Sep 2024',
  ],
  ['an unknown number of months', {}, { cycle: null }, ''],
])('the service period for %s', (_, change, order, period) => {
  const profile = readBody(careMemberProfile)({ ...member, ...change })
  // Only the blanks inside a day keep a line from breaking.
  const plain = (text: string | null) => text?.replaceAll('\u00A0', ' ')
  expect(plain(servicePeriodText({ package: 'gold', cycle: 3, ...order }, profile, 30))).toBe(plain(period))
})
