import { render, screen } from '@testing-library/react-native'
import { readBody } from '../../../api/reply'
import { couponData } from '../../../api/shop/coupon'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { shopTexts } from '../texts'
import { CouponItem } from './coupon_item'

jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn(), LoggedError: Error }))

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE
const now = Date.UTC(2027, 0, 5, 10)
const inTime = (left: number) => new Date(now + left).toISOString()

beforeAll(async () => {
  await showLanguage('en')
  await loadTexts(shopTexts)
  jest.useFakeTimers({ now })
})

const coupon = (changes: object) =>
  readBody(couponData)({
    couponType: 'DEFAULT',
    status: 'CLAIMED',
    couponExpiredAt: inTime(30 * 24 * HOUR),
    metadata: { redeem: { expiredInMins: 15 } },
    user: { completedAt: inTime(-HOUR) },
    ...changes,
  })

const nextMonth = '04 Feb 2027'
const past = inTime(-HOUR)

test.each<[string, object, string[]]>([
  ['it is to be had', { status: 'CLAIMABLE' }, [`Until ${nextMonth}`, 'Claim']],
  ['it is had', {}, [`Until ${nextMonth}`, 'Use']],
  ['the copy ends first', { profileCouponExpiredAt: inTime(48 * HOUR) }, ['Until 07 Jan 2027', 'Use']],
  ['half an hour is left', { couponExpiredAt: inTime(30 * MINUTE) }, ['31 minutes left', 'Use']],
  ['two hours are left', { couponExpiredAt: inTime(2 * HOUR) }, ['3 hours left', 'Use']],
  ['almost a day is left', { couponExpiredAt: inTime(24 * HOUR - 1) }, ['24 hours left', 'Use']],
  ['a day is left', { couponExpiredAt: inTime(24 * HOUR) }, ['Until 06 Jan 2027', 'Use']],
  ['it is for the cart', { couponType: 'DISCOUNT_CODE' }, [`Until ${nextMonth}`]],
  ['all are gone', { status: 'FULLY_CLAIMED' }, ['All claimed']],
  ['it has run out', { status: 'EXPIRED', couponExpiredAt: past }, ['Expired on 05 Jan 2027', 'Expired']],
  ['the minutes run', { status: 'REDEEMED', profileCouponExpiredAt: inTime(75 * MINUTE + 5000) }, ['75:05 left']],
  ['they are over', { status: 'REDEEMED', profileCouponExpiredAt: past }, ['Expired on 05 Jan 2027', 'Expired']],
  ['it was used', { status: 'COMPLETED' }, ['Used on 05 Jan 2027']],
  ['it was used long ago', { status: 'COMPLETED', couponExpiredAt: past }, ['Used on 05 Jan 2027', 'Expired']],
])('a coupon in a list: %s', (_, changes, texts) => {
  render(<CouponItem coupon={coupon(changes)} onPress={() => {}} onClaim={() => {}} onUse={() => {}} />)
  const shown = screen.getAllByText(/./).map(({ props }) => props.children)
  expect(shown).toEqual(texts)
})
