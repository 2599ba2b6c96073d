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
  ['a higher package for the same months, at once', {}, {}, '02 May 24 - 01 Jun 24'],
  ['the same for other months, later', {}, { cycle: 6 }, '01 Jul 24 - 27 Dec 24'],
  ['a lower package, later', {}, { package: 'standard' }, '01 Jul 24 - 28 Sep 24'],
  ['the last month, later', { remainCycle: 0 }, {}, '01 Jul 24 - 28 Sep 24'],
  ['months that end on an unknown day', { remainCycle: 0, billingEndDate: null }, {}, '10 Jun 24 - 07 Sep 24'],
  ['a cycle without its dates', { cycleEndDate: null }, {}, '01 Jul 24 - 28 Sep 24'],
  [
    'somebody whose months ended long ago, without any cycle',
    { remainCycle: 0, cycleStartDate: null, cycleEndDate: null, billingEndDate: '2023-06-29T17:00:00.000Z' },
    {},
    '10 Jun 24 - 07 Sep 24',
  ],
  [
    'months that end today',
    { remainCycle: 0, billingEndDate: '2024-06-09T17:00:00.000Z' },
    {},
    '11 Jun 24 - 08 Sep 24',
  ],
  ['an unknown number of months', {}, { cycle: null }, ''],
])('the service period for %s', (_, change, order, period) => {
  const profile = readBody(careMemberProfile)({ ...member, ...change })
  expect(servicePeriodText({ package: 'gold', cycle: 3, ...order }, profile, 30)).toBe(period)
})
