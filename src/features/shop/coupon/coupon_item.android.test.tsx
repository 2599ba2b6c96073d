import { render, screen } from '@testing-library/react-native'
import { readBody } from '../../../api/reply'
import { couponData } from '../../../api/shop/coupon'
import { loadTexts, showLanguage } from '../../../ui/texts'
import { shopTexts } from '../texts'
import { CouponContent } from './coupon_content'
import { CouponItem } from './coupon_item'

jest.mock('expo-image', () => ({ Image: () => null }))
jest.mock('../../../ui/navigation/in_front', () => ({ useIsInFront: () => true }))
jest.mock('../../../telemetry/error_log', () => ({ logError: jest.fn(), LoggedError: Error }))

const MINUTE = 60 * 1000
const HOUR = 60 * MINUTE
const now = Date.UTC(2027, 0, 5, 10)
const dateAfter = (milliseconds: number) => new Date(now + milliseconds).toISOString()

beforeAll(async () => {
  await showLanguage('en')
  await loadTexts(shopTexts)
  jest.useFakeTimers({ now })
})

const coupon = (changes: object) =>
  readBody(couponData)({
    couponType: 'DEFAULT',
    status: 'CLAIMED',
    couponExpiredAt: dateAfter(30 * 24 * HOUR),
    metadata: { redeem: { expiredInMins: 15 } },
    user: { completedAt: dateAfter(-HOUR) },
    ...changes,
  })

const nextMonth = '04 Feb 2027'
const past = dateAfter(-HOUR)

test.each<[string, object, string[]]>([
  ['a claimable coupon', { status: 'CLAIMABLE' }, [`Until ${nextMonth}`, 'Claim']],
  ['a claimed coupon', {}, [`Until ${nextMonth}`, 'Use']],
  [
    'a member’s copy that expires before the coupon',
    { profileCouponExpiredAt: dateAfter(48 * HOUR) },
    ['Until 07 Jan 2027', 'Use'],
  ],
  ['a coupon that expires in 30 seconds', { couponExpiredAt: dateAfter(MINUTE / 2) }, ['Ends within 1 minute', 'Use']],
  [
    'a coupon that expires in 30 minutes',
    { couponExpiredAt: dateAfter(30 * MINUTE) },
    ['Ends within 31 minutes', 'Use'],
  ],
  ['a coupon that expires in 65 minutes', { couponExpiredAt: dateAfter(65 * MINUTE) }, ['Ends within 2 hours', 'Use']],
  [
    'a coupon that expires in almost 24 hours',
    { couponExpiredAt: dateAfter(24 * HOUR - 1) },
    ['Ends within 24 hours', 'Use'],
  ],
  ['a coupon that expires in 24 hours', { couponExpiredAt: dateAfter(24 * HOUR) }, ['Until 06 Jan 2027', 'Use']],
  ['a discount coupon', { couponType: 'DISCOUNT_CODE' }, [`Until ${nextMonth}`]],
  ['a fully claimed coupon', { status: 'FULLY_CLAIMED' }, ['All claimed']],
  ['an expired coupon', { status: 'EXPIRED', couponExpiredAt: past }, ['Expired on 05 Jan 2027', 'Expired']],
  ['a redeemed coupon', { status: 'REDEEMED', profileCouponExpiredAt: dateAfter(75 * MINUTE + 5000) }, ['75:05 left']],
  [
    'a redeemed coupon that has expired',
    { status: 'REDEEMED', profileCouponExpiredAt: past },
    ['Expired on 05 Jan 2027', 'Expired'],
  ],
  ['a used coupon', { status: 'COMPLETED' }, ['Used on 05 Jan 2027']],
  ['a used and expired coupon', { status: 'COMPLETED', couponExpiredAt: past }, ['Used on 05 Jan 2027', 'Expired']],
])('shows the date and the button for %s', (_, changes, texts) => {
  render(<CouponItem coupon={coupon(changes)} onPress={() => {}} onClaim={() => {}} onUse={() => {}} />)
  const shown = screen.getAllByText(/./).map(({ props }) => props.children.replaceAll('\u00A0', ' '))
  expect(shown).toEqual(texts)
})

test('shows on the page of a coupon when the member’s copy expires', () => {
  const copy = coupon({ profileCouponExpiredAt: dateAfter(48 * HOUR) })
  render(<CouponContent coupon={copy} onCountDownEnd={() => {}} />)
  expect(screen.getByText('Valid until 07 Jan 2027')).toBeTruthy()
})
