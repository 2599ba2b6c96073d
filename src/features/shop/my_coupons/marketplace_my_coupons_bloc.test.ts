import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
import type { CouponData } from '../../../api/shop/coupon'
import type { EventOf } from '../../../core/bloc'
import { phone } from '../../../platform/phone'
import {
  ClaimCoupon,
  FetchCoupons,
  MarketplaceMyCouponsBloc,
  type MarketplaceMyCouponsState,
  RedeemCoupon,
  TabChanged,
} from './marketplace_my_coupons_bloc'

const sandbox = useSandbox()

let bloc: MarketplaceMyCouponsBloc
beforeEach(async () => {
  await signInAs('member@velmor.example')
  bloc = new MarketplaceMyCouponsBloc()
  await after(new FetchCoupons())
})

const isQuiet = (state: MarketplaceMyCouponsState) => !Object.values(state).includes('inProgress')
const after = (event: EventOf<MarketplaceMyCouponsBloc>) => stateAfter(bloc, event, isQuiet)
const calls = (path: string) => sandbox.requests(`/api/coupons/${path}`).length

function couponWith(code: string, place = 0): CouponData {
  const coupon = bloc.state.coupons.filter(({ couponCode }) => couponCode === code)[place]
  if (!coupon) throw new Error(`There is no ${code}`)
  return coupon
}

test.each([
  ['', []],
  [', though its answer is lost', [{ path: '/api/coupons/FITDAY/claim', loseAnswer: true, times: 1 }]],
  [', though nobody can look at it', [{ path: '/api/coupons/FITDAY', method: 'GET', status: 500 }]],
])('a coupon that was claimed in the list can be used there%s', async (_, faults) => {
  sandbox.faults(...faults)
  bloc.add(new ClaimCoupon({ coupon: couponWith('FITDAY') }))
  const { claimCouponStatus } = await after(new ClaimCoupon({ coupon: couponWith('FITDAY') }))
  expect([claimCouponStatus, couponWith('FITDAY').status]).toEqual(['success', 'CLAIMED'])
  expect(calls('FITDAY/claim')).toBe(1)
  expect(await after(new RedeemCoupon({ coupon: couponWith('FITDAY') }))).toMatchObject({
    redeemCouponStatus: 'success',
    redeemed: { couponCode: 'FITDAY' },
  })
})

test('a refusal is told in the words of the servers, and changes nothing', async () => {
  const { coupons } = bloc.state
  sandbox.state({ couponStatus: { FITDAY: 'FULLY_CLAIMED' } })
  expect(await after(new ClaimCoupon({ coupon: couponWith('FITDAY') }))).toMatchObject({
    claimCouponStatus: 'failure',
    errorMessage: 'Somebody was faster: all of these coupons are gone.',
    coupons,
  })
})

test('of two copies of a coupon, the one that was tapped is used', async () => {
  const { memberProfileCouponId: mpcId } = couponWith('SMOOTHIE2', 1)
  expect(mpcId).not.toBe(couponWith('SMOOTHIE2').memberProfileCouponId)
  const { redeemed } = await after(new RedeemCoupon({ coupon: couponWith('SMOOTHIE2', 1) }))
  expect(redeemed).toEqual({ couponCode: 'SMOOTHIE2', mpcId })
  expect(calls(`v2/${mpcId}/redeem`)).toBe(1)
})

test('past coupons are asked for when somebody first looks at them', async () => {
  const isThere = ({ historyCouponStatus }: MarketplaceMyCouponsState) => historyCouponStatus === 'success'
  const { historyCoupons } = await stateAfter(bloc, new TabChanged({ tab: 'couponHistory' }), isThere)
  expect(historyCoupons.map(({ status }) => status).sort()).toEqual(['COMPLETED', 'EXPIRED'])
  await after(new TabChanged({ tab: 'myCoupons' }))
  await after(new TabChanged({ tab: 'couponHistory' }))
  expect(calls('search')).toBe(2)
  const views = phone.events().filter((event) => 'event' in event && event.event === 'view_history_coupons')
  expect(views).toHaveLength(1)
})
