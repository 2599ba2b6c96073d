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
  ['a new customer', { currentPackage: null }, {}, null],
  ['an immediate upgrade', {}, {}, '02 May 2024 - 01 Jun 2024'],
  ['an upgrade with another number of months', {}, { cycle: 6 }, '01 Jul 2024 - 27 Dec 2024'],
  ['a downgrade', {}, { package: 'standard' }, '01 Jul 2024 - 28 Sep 2024'],
  ['an upgrade in the last month', { remainCycle: 0 }, {}, '01 Jul 2024 - 28 Sep 2024'],
  [
    'a subscription with an unknown end date',
    { remainCycle: 0, billingEndDate: null },
    {},
    '10 Jun 2024 - 07 Sep 2024',
  ],
  ['an upgrade without the dates of the current cycle', { cycleEndDate: null }, {}, '01 Jul 2024 - 28 Sep 2024'],
  [
    'a subscription that ended long ago',
    { remainCycle: 0, cycleStartDate: null, cycleEndDate: null, billingEndDate: '2023-06-29T17:00:00.000Z' },
    {},
    '10 Jun 2024 - 07 Sep 2024',
  ],
  [
    'a subscription that ends today',
    { remainCycle: 0, billingEndDate: '2024-06-09T17:00:00.000Z' },
    {},
    '11 Jun 2024 - 08 Sep 2024',
  ],
  ['an unknown number of months', {}, { cycle: null }, ''],
])('returns the service period for %s', (_, change, order, period) => {
  const profile = readBody(careMemberProfile)({ ...member, ...change })
  // The dates contain non-breaking spaces.
  const plain = (text: string | null) => text?.replaceAll('\u00A0', ' ')
  expect(plain(servicePeriodText({ package: 'gold', cycle: 3, ...order }, profile, 30))).toBe(plain(period))
})
