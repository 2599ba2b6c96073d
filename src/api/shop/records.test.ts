import { useSandbox } from '../../../sandbox/test_helpers'
import type { Language } from '../../core/language'
import { fromLanguageCode } from '../localized_text'
import { readBody } from '../reply'
import { couponData, shouldShowCountdown } from './coupon'
import { cartDiscountDetail, hasCountdown, isPast } from './discount'
import { flashSalesStatusData, isFlashSaleRunning, shouldShowBanner } from './flash_sale'
import { MarketplaceRepository } from './marketplace_repository'
import { outcomeOf, placeOrderData } from './order'

const sandbox = useSandbox()
const fromNow = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()

test('drops invalid products and returns the others', async () => {
  const texts = { description: { EN: 'a' }, label: { EN: 'b' }, accreditation: { EN: 'c' } }
  const data = [{ id: 1, ...texts }, { id: 2, ...texts, label: null }, { id: 3, ...texts, originalPrice: 9.5 }, null]
  sandbox.addFaults({ path: '/api/marketplace/product', body: { status: 'success', data } })
  expect((await new MarketplaceRepository().getProducts()).data.map(({ id }) => id)).toEqual([1])
})

test.each([
  ['done', { paymentStatus: 'successful' }],
  ['refused', { paymentStatus: 'EXPIRED' }],
  ['pending', { paymentStatus: 'Pending' }],
  ['pending', { paymentStatus: 'ON_ITS_WAY' }],
  ['pending', {}],
])('reads an order as %s if its status is %j, even if other fields are invalid', (outcome, status) => {
  const order = { ...status, orderHash: 'V1', totalAmount: '990', orderDetail: [{ price: 'free' }], createdAt: 'today' }
  const { paymentStatus, ...placed } = readBody(placeOrderData)({ ...status, message: 5, order })
  expect(outcomeOf(paymentStatus)).toBe(outcome)
  expect(placed).toMatchObject({ message: null, order: { orderHash: 'V1', totalAmount: null, orderDetail: null } })
  expect(outcomeOf(placed.order?.paymentStatus ?? null)).toBe(outcome)
})

test('returns a warning in the language of the user', () => {
  const warningOf = (warningMessage: unknown, language: Language) =>
    fromLanguageCode(readBody(cartDiscountDetail)({ warningMessage }).warningMessage, language)
  expect(warningOf('Only once', 'th')).toBe('Only once')
  expect(warningOf({ TH: 'ครั้งเดียว', EN: 'Only once' }, 'en')).toBe('Only once')
  expect(warningOf({ TH: 'ครั้งเดียว' }, 'en')).toBe('ครั้งเดียว')
})

test.each([
  [null, false, false],
  [-1, true, false],
  [1, false, true],
])('detects the end and the countdown of a discount that ends in %s minutes', (minutes, isOver, isCountedDown) => {
  const discount = readBody(cartDiscountDetail)({ expiredAt: minutes && fromNow(minutes) })
  expect([isPast(discount.expiredAt), hasCountdown(discount)]).toEqual([isOver, isCountedDown])
})

test.each([
  ['COMING_SOON', 5, 10, { banner: true, running: false }],
  ['LIVE', -5, 10, { banner: true, running: true }],
  ['LIVE', -5, -1, { banner: false, running: false }],
  ['ENDED', -5, 10, { banner: false, running: false }],
])(
  'shows the banner and countdown of a flash sale: %s, from minute %i to %i',
  (status, from, to, { banner, running }) => {
    const dates = { startsAt: fromNow(from), endsAt: fromNow(to) }
    const sale = readBody(flashSalesStatusData)({ ...dates, status, isActive: true, bannerUrl: { EN: 'b' } })
    expect([shouldShowBanner(sale), isFlashSaleRunning(sale)]).toEqual([banner, running])
  },
)

test.each<[isShown: boolean, label: string, coupon: object]>([
  [true, 'a claimed coupon on its last day', { status: 'claimed', hours: 23.9, claim: { expiredInHours: 72 } }],
  [
    false,
    'a claimed coupon with more than a day left',
    { status: 'CLAIMED', hours: 24.1, claim: { expiredInHours: 72 } },
  ],
  [
    true,
    'a claimed coupon with a countdown of two days',
    { status: 'CLAIMED', hours: 30, claim: { expiredInHours: 72, showCountdownAfterHours: 48 } },
  ],
  [false, 'an expired claimed coupon', { status: 'CLAIMED', hours: -1, claim: { expiredInHours: 72 } }],
  [false, 'a claimed coupon without an expiry', { status: 'CLAIMED', hours: 5, claim: {} }],
  [true, 'an expired redeemed coupon', { status: 'REDEEMED', hours: -1, redeem: { expiredInMins: 15 } }],
  [false, 'a redeemed coupon without an expiry', { status: 'REDEEMED', hours: 1, redeem: {} }],
])('shouldShowCountdown is %s for %s', (isShown, _, coupon) => {
  const { status, hours, ...metadata } = coupon as { status: string; hours: number }
  const read = readBody(couponData)({ status, metadata, profileCouponExpiredAt: fromNow(hours * 60) })
  expect(shouldShowCountdown(read)).toBe(isShown)
})
