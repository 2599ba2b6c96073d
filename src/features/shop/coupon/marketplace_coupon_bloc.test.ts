import type { Fault } from '../../../../sandbox/controls'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { continueAsGuest, signInAs } from '../../../../sandbox/test_users'
import { type CouponReference, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import { MarketplaceRepository } from '../../../api/shop/marketplace_repository'
import type { EventOf } from '../../../core/bloc'
import {
  ClaimCoupon,
  FetchCouponDetail,
  MarketplaceCouponBloc,
  type MarketplaceCouponState,
  RedeemCoupon,
  ShowQRCode,
  UseCoupon,
} from './marketplace_coupon_bloc'

const sandbox = useSandbox()
beforeEach(() => signInAs('member@velmor.example'))

let bloc: MarketplaceCouponBloc
afterEach(() => bloc.close())

const after = (event: EventOf<MarketplaceCouponBloc>) => stateAfter(bloc, event, isIdle)
const isIdle = (state: MarketplaceCouponState) => !Object.values(state).includes('inProgress')

function open(name: CouponReference): Promise<MarketplaceCouponState> {
  bloc = new MarketplaceCouponBloc(name)
  return after(new FetchCouponDetail())
}

const calls = () =>
  sandbox.requests('/api/coupons/').map(({ method, path }) => `${method} ${path.slice('/api/coupons/'.length)}`)

/** Two coupons with the same code. */
const smoothieCouponIds = { first: 7002, second: 7003 }

test('reloads a claimed coupon by its new ID instead of its code', async () => {
  expect(await open({ couponCode: 'FITDAY' })).toMatchObject({ coupon: { status: 'CLAIMABLE' } })
  bloc.add(new ClaimCoupon())
  const { claimStatus, coupon } = await after(new ClaimCoupon())
  expect([claimStatus, coupon?.status]).toEqual(['success', 'CLAIMED'])
  await after(new FetchCouponDetail())
  expect(calls()).toEqual(['GET FITDAY', 'POST FITDAY/claim', 'GET FITDAY', `GET v2/${coupon?.memberProfileCouponId}`])
})

test('opens the coupon of a friend by its discount code, but claims it by its coupon code', async () => {
  await open({ couponCode: 'VELMOR1002' })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'success', coupon: { status: 'CLAIMED' } })
  expect(calls()).toEqual(['GET VELMOR1002', 'POST FRIEND-VELMOR1002/claim', 'GET VELMOR1002'])
})

test('lets guests claim coupons', async () => {
  await continueAsGuest()
  await open({ couponCode: 'FITDAY' })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'success', coupon: { status: 'CLAIMED' } })
})

test('reports a successful claim even if the coupon fails to reload', async () => {
  await open({ couponCode: 'FITDAY' })
  sandbox.addFaults({ path: '/api/coupons/FITDAY', method: 'GET', status: 500, times: 1 })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'success', status: 'failure', coupon: null })
  expect(await after(new FetchCouponDetail())).toMatchObject({ status: 'success', coupon: { status: 'CLAIMED' } })
})

test('redeems the opened coupon if the member has two with the same code', async () => {
  await open({ couponCode: 'SMOOTHIE2', mpcId: smoothieCouponIds.second })
  expect(await after(new RedeemCoupon())).toMatchObject({ redeemStatus: 'success' })
  const { data } = await new MarketplaceCouponRepository().getCoupon({ mpcId: smoothieCouponIds.first })
  expect(data?.status).toBe('CLAIMED')
  expect(await after(new FetchCouponDetail())).toMatchObject({ coupon: { status: 'REDEEMED' } })
  expect(await after(new ShowQRCode())).toMatchObject({ showQRCodeStatus: 'success' })
})

const lost: Omit<Fault, 'path'> = { method: 'POST', loseResponse: true, times: 1 }
const dropped: Omit<Fault, 'path'> = { method: 'POST', drop: true, times: 1 }

test.each([
  ['a claim with a lost response', 'FITDAY', new ClaimCoupon(), lost, { claimStatus: 'success' }],
  ['a lost claim', 'FITDAY', new ClaimCoupon(), dropped, { claimStatus: 'failure', errorMessage: null }],
  ['a redemption with a lost response', 'KORVALATTE', new RedeemCoupon(), lost, { redeemStatus: 'success' }],
  [
    'a lost redemption',
    'KORVALATTE',
    new RedeemCoupon(),
    dropped,
    { redeemStatus: 'failure', isRedemptionUnclear: true },
  ],
])('checks the status of the coupon after %s', async (_, couponCode, event, fault, outcome) => {
  await open({ couponCode })
  sandbox.addFaults({ path: '/api/coupons/', ...fault })
  expect(await after(event)).toMatchObject(outcome)
})

test('shows why a claim was refused, and clears the message on the next attempt', async () => {
  await open({ couponCode: 'FITDAY' })
  sandbox.changeState({ couponStatus: { FITDAY: 'FULLY_CLAIMED' } })
  const refused = await after(new ClaimCoupon())
  expect(refused).toMatchObject({ claimStatus: 'failure', coupon: { status: 'CLAIMABLE' } })
  expect(refused.errorMessage).toContain('all of these coupons are gone')
  sandbox.addFaults({ path: '/api/coupons/', status: 500 })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'failure', errorMessage: '' })
})

test('applies a discount to the cart, and reports if no product matches', async () => {
  await open({ mpcId: 7004 })
  expect(await after(new UseCoupon())).toMatchObject({
    useCouponStatus: 'success',
    useCouponStatusSuccessAction: 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG',
  })
  await new MarketplaceRepository().deepLinkUpdateCart([{ productId: 8, quantity: 1 }])
  expect(await after(new UseCoupon())).toMatchObject({ useCouponStatusSuccessAction: 'GO_TO_CART' })
})

test('fails if the response contains no coupon', async () => {
  sandbox.addFaults({ path: '/api/coupons/FITDAY', body: { status: 'success', data: {} } })
  expect(await open({ couponCode: 'FITDAY' })).toMatchObject({ status: 'failure', coupon: null })
})

test('sends no request for an action that the coupon does not support', async () => {
  await open({ couponCode: 'KORVALATTE' })
  const before = calls()
  expect(await after(new UseCoupon())).toMatchObject({ useCouponStatus: 'failure' })
  expect(calls()).toEqual(before)
  const data = { couponCode: 'KORVALATTE', memberProfileCouponId: 7001, status: 'SOMETHING_NEW' }
  sandbox.addFaults({ path: '/api/coupons/v2/7001', body: { status: 'success', data } })
  await after(new FetchCouponDetail())
  expect(await after(new ShowQRCode())).toMatchObject({ showQRCodeStatus: 'failure' })
  expect(calls()).toEqual([...before, 'GET v2/7001'])
})
