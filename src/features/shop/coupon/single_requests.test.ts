import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { coupons } from '../../../../sandbox/world/shop_coupons'
import type { CouponStatus } from '../../../api/shop/coupon'
import { type CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { ApplyCoupon, GetCoupon, MarketplaceCouponApplyBloc } from './marketplace_coupon_apply_bloc'
import { ClaimCoupon, FetchCouponDetail, MarketplaceCouponBloc, RedeemCoupon } from './marketplace_coupon_bloc'

const sandbox = useSandbox()
const latte = { couponCode: 'KORVALATTE', mpcId: 7001 }
const hasEnded = (status: string) => status === 'success' || status === 'failure'

testSingleRequest('a claim', sandbox, {
  call: '/api/coupons/FITDAY/claim',
  lookup: '/api/coupons/FITDAY',
  isLookupRequired: true,
  start: () => signInAs('member@velmor.example'),
  count: () => coupons.copies.length,
  send: (taps) => claimOrRedeem({ couponCode: 'FITDAY' }, 'CLAIMABLE', () => new ClaimCoupon(), 'claimStatus', taps),
})

testSingleRequest('a redemption', sandbox, {
  call: '/api/coupons/v2/7001/redeem',
  lookup: '/api/coupons/v2/7001',
  isLookupRequired: true,
  start: () => signInAs('member@velmor.example'),
  count: () => coupons.copies.filter(({ redeemedAt }) => redeemedAt).length,
  send: (taps) => claimOrRedeem(latte, 'CLAIMED', () => new RedeemCoupon(), 'redeemStatus', taps),
})

testSingleRequest('a confirmation by the shop staff', sandbox, {
  call: '/api/coupons/v2/7001/complete',
  lookup: '/api/coupons/v2/7001',
  isLookupRequired: true,
  start: async () => {
    await signInAs('member@velmor.example')
    await new MarketplaceCouponRepository().redeemCoupon(latte)
  },
  count: () => coupons.copies.filter(({ completedAt }) => completedAt).length,
  send: async (taps) => {
    const bloc = new MarketplaceCouponApplyBloc(latte)
    const { coupon } = await stateAfter(bloc, new GetCoupon(), ({ status }) => hasEnded(status))
    if (coupon?.status === 'COMPLETED') return 'done'
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new ApplyCoupon())
    const { applyStatus, isUnclear } = await stateAfter(bloc, new ApplyCoupon(), (now) => hasEnded(now.applyStatus))
    bloc.close()
    return applyStatus === 'success' ? 'done' : isUnclear ? 'unclear' : 'refused'
  },
})

/** Claims or redeems a coupon. If an earlier attempt was successful, returns "done" without a new request. */
async function claimOrRedeem(
  name: CouponReference,
  statusBefore: CouponStatus,
  makeEvent: () => ClaimCoupon | RedeemCoupon,
  progress: 'claimStatus' | 'redeemStatus',
  taps: number,
) {
  const bloc = new MarketplaceCouponBloc(name)
  const { coupon } = await stateAfter(bloc, new FetchCouponDetail(), (now) => hasEnded(now.status))
  if (coupon?.status !== statusBefore) return 'done'
  for (let tap = 1; tap < taps; tap += 1) bloc.add(makeEvent())
  const state = await stateAfter(bloc, makeEvent(), (now) => hasEnded(now[progress]))
  bloc.close()
  return state[progress] === 'success' ? 'done' : state.errorMessage === null ? 'unclear' : 'refused'
}
