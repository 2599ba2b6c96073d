import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import type { CouponData } from '../../../api/shop/coupon'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import type { EventOf } from '../../../core/bloc'
import { phone } from '../../../platform/phone'
import { fetchCoupon } from '../coupon/coupon_requests'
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

const isIdle = (state: MarketplaceMyCouponsState) => !Object.values(state).includes('inProgress')
const after = (event: EventOf<MarketplaceMyCouponsBloc>) => stateAfter(bloc, event, isIdle)
const calls = (path: string) => sandbox.requests(`/api/coupons/${path}`).length

function couponWith(code: string, index = 0): CouponData {
  const coupon = bloc.state.coupons.filter(({ couponCode }) => couponCode === code)[index]
  if (!coupon) throw new Error(`The list does not contain ${code}`)
  return coupon
}

test.each([
  ['a claim', []],
  ['a claim with a lost response', [{ path: '/api/coupons/FITDAY/claim', loseResponse: true, times: 1 }]],
  ['a claim and a failed reload', [{ path: '/api/coupons/FITDAY', method: 'GET', status: 500 }]],
])('redeems a coupon from the list after %s', async (_, faults) => {
  sandbox.addFaults(...faults)
  bloc.add(new ClaimCoupon({ coupon: couponWith('FITDAY') }))
  const { claimCouponStatus } = await after(new ClaimCoupon({ coupon: couponWith('FITDAY') }))
  expect([claimCouponStatus, couponWith('FITDAY').status]).toEqual(['success', 'CLAIMED'])
  expect(calls('FITDAY/claim')).toBe(1)
  expect(await after(new RedeemCoupon({ coupon: couponWith('FITDAY') }))).toMatchObject({
    redeemCouponStatus: 'success',
    redeemed: { couponCode: 'FITDAY' },
  })
})

test('shows the message of the server and keeps the list if a claim is refused', async () => {
  const { coupons } = bloc.state
  sandbox.changeState({ couponStatus: { FITDAY: 'FULLY_CLAIMED' } })
  expect(await after(new ClaimCoupon({ coupon: couponWith('FITDAY') }))).toMatchObject({
    claimCouponStatus: 'failure',
    errorMessage: 'Somebody was faster: all of these coupons are gone.',
    coupons,
  })
})

test('claims the coupon of a friend by its coupon code', async () => {
  const coupon = await fetchCoupon(new MarketplaceCouponRepository(), { couponCode: 'VELMOR1002' })
  expect(await after(new ClaimCoupon({ coupon }))).toMatchObject({ claimCouponStatus: 'success' })
  expect(calls('FRIEND-VELMOR1002/claim')).toBe(1)
})

test('redeems the selected coupon if the member has two with the same code', async () => {
  const { memberProfileCouponId: mpcId } = couponWith('SMOOTHIE2', 1)
  expect(mpcId).not.toBe(couponWith('SMOOTHIE2').memberProfileCouponId)
  const { redeemed } = await after(new RedeemCoupon({ coupon: couponWith('SMOOTHIE2', 1) }))
  expect(redeemed).toEqual({ couponCode: 'SMOOTHIE2', mpcId })
  expect(calls(`v2/${mpcId}/redeem`)).toBe(1)
})

test('loads the coupon history once, when the user first opens its tab', async () => {
  const isLoaded = ({ historyCouponStatus }: MarketplaceMyCouponsState) => historyCouponStatus === 'success'
  const { historyCoupons } = await stateAfter(bloc, new TabChanged({ tab: 'couponHistory' }), isLoaded)
  expect(historyCoupons.map(({ status }) => status).sort()).toEqual(['COMPLETED', 'EXPIRED'])
  await after(new TabChanged({ tab: 'myCoupons' }))
  await after(new TabChanged({ tab: 'couponHistory' }))
  expect(calls('search')).toBe(2)
  const views = phone.events().filter((event) => 'event' in event && event.event === 'view_history_coupons')
  expect(views).toHaveLength(1)
})

test('keeps the error of the coupon history when a claim fails', async () => {
  sandbox.addFaults({ path: '/api/coupons/search', drop: true })
  await after(new TabChanged({ tab: 'couponHistory' }))
  sandbox.changeState({ couponStatus: { FITDAY: 'FULLY_CLAIMED' } })
  expect(await after(new ClaimCoupon({ coupon: couponWith('FITDAY') }))).toMatchObject({
    historyCouponStatus: 'failure',
    historyErrorMessage: null,
    errorMessage: 'Somebody was faster: all of these coupons are gone.',
  })
})
