import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import type { Fault } from '../../../../sandbox/levers'
import { goOnAsGuest, signInAs } from '../../../../sandbox/visitors'
import { type CouponName, MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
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

const after = (event: EventOf<MarketplaceCouponBloc>) => stateAfter(bloc, event, isQuiet)
const isQuiet = (state: MarketplaceCouponState) => !Object.values(state).includes('inProgress')

function open(name: CouponName): Promise<MarketplaceCouponState> {
  bloc = new MarketplaceCouponBloc(name)
  return after(new FetchCouponDetail())
}

const calls = () =>
  sandbox.requests('/api/coupons/').map(({ method, path }) => `${method} ${path.slice('/api/coupons/'.length)}`)

/** Two copies of one coupon. */
const smoothies = { first: 7002, second: 7003 }

test('a claimed coupon is known by its own copy from then on', async () => {
  expect(await open({ couponCode: 'FITDAY' })).toMatchObject({ coupon: { status: 'CLAIMABLE' } })
  bloc.add(new ClaimCoupon())
  const { claimStatus, coupon } = await after(new ClaimCoupon())
  expect([claimStatus, coupon?.status]).toEqual(['success', 'CLAIMED'])
  await after(new FetchCouponDetail())
  expect(calls()).toEqual(['GET FITDAY', 'POST FITDAY/claim', 'GET FITDAY', `GET v2/${coupon?.memberProfileCouponId}`])
})

test('a guest claims coupons, too', async () => {
  await goOnAsGuest()
  await open({ couponCode: 'FITDAY' })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'success', coupon: { status: 'CLAIMED' } })
})

test('what the servers have accepted is done, also when the coupon can’t be shown after it', async () => {
  await open({ couponCode: 'FITDAY' })
  sandbox.faults({ path: '/api/coupons/FITDAY', method: 'GET', status: 500, times: 1 })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'success', status: 'failure', coupon: null })
  expect(await after(new FetchCouponDetail())).toMatchObject({ status: 'success', coupon: { status: 'CLAIMED' } })
})

test('of two copies, the one that was opened is redeemed', async () => {
  await open({ couponCode: 'SMOOTHIE2', mpcId: smoothies.second })
  expect(await after(new RedeemCoupon())).toMatchObject({ redeemStatus: 'success' })
  const { data } = await new MarketplaceCouponRepository().getCoupon({ mpcId: smoothies.first })
  expect(data?.status).toBe('CLAIMED')
  expect(await after(new FetchCouponDetail())).toMatchObject({ coupon: { status: 'REDEEMED' } })
  expect(await after(new ShowQRCode())).toMatchObject({ showQRCodeStatus: 'success' })
})

const lost: Omit<Fault, 'path'> = { method: 'POST', loseAnswer: true, times: 1 }
const dropped: Omit<Fault, 'path'> = { method: 'POST', drop: true, times: 1 }

test.each([
  ['the claim was heard', 'FITDAY', new ClaimCoupon(), lost, { claimStatus: 'success' }],
  ['the claim was not heard', 'FITDAY', new ClaimCoupon(), dropped, { claimStatus: 'failure', errorMessage: null }],
  ['the minutes have begun', 'KORVALATTE', new RedeemCoupon(), lost, { redeemStatus: 'success' }],
  ['the minutes have not begun', 'KORVALATTE', new RedeemCoupon(), dropped, { redeemStatus: 'failure' }],
])('without an answer, the coupon tells that %s', async (_, couponCode, event, fault, outcome) => {
  await open({ couponCode })
  sandbox.faults({ path: '/api/coupons/', ...fault })
  expect(await after(event)).toMatchObject(outcome)
})

test('a refusal says why, and what it said is forgotten with the next try', async () => {
  await open({ couponCode: 'FITDAY' })
  sandbox.state({ couponStatus: { FITDAY: 'FULLY_CLAIMED' } })
  const refused = await after(new ClaimCoupon())
  expect(refused).toMatchObject({ claimStatus: 'failure', coupon: { status: 'CLAIMABLE' } })
  expect(refused.errorMessage).toContain('all of these coupons are gone')
  sandbox.faults({ path: '/api/coupons/', status: 500 })
  expect(await after(new ClaimCoupon())).toMatchObject({ claimStatus: 'failure', errorMessage: '' })
})

test('a discount goes to the cart, and says when nothing there fits it', async () => {
  await open({ mpcId: 7004 })
  expect(await after(new UseCoupon())).toMatchObject({
    useCouponStatus: 'success',
    useCouponStatusSuccessAction: 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG',
  })
  await new MarketplaceRepository().deepLinkUpdateCart([{ productId: 8, quantity: 1 }])
  expect(await after(new UseCoupon())).toMatchObject({ useCouponStatusSuccessAction: 'GO_TO_CART' })
})

test('an answer that holds no coupon is none', async () => {
  sandbox.faults({ path: '/api/coupons/FITDAY', body: { status: 'success', data: {} } })
  expect(await open({ couponCode: 'FITDAY' })).toMatchObject({ status: 'failure', coupon: null })
})

test('nothing is asked of the servers that can’t be', async () => {
  await open({ couponCode: 'KORVALATTE' })
  const before = calls()
  expect(await after(new UseCoupon())).toMatchObject({ useCouponStatus: 'failure' })
  expect(calls()).toEqual(before)
  sandbox.state({ couponStatus: { KORVALATTE: 'SOMETHING_NEW' } })
  await after(new FetchCouponDetail())
  expect(await after(new ShowQRCode())).toMatchObject({ showQRCodeStatus: 'failure' })
  expect(calls()).toEqual([...before, 'GET v2/7001'])
})
