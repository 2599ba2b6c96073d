import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { MarketplaceCouponRepository } from '../../../api/shop/marketplace_coupon_repository'
import {
  ApplyCoupon,
  GetCoupon,
  MarketplaceCouponApplyBloc,
  type MarketplaceCouponApplyState,
} from './marketplace_coupon_apply_bloc'

const sandbox = useSandbox()
const coupons = () => new MarketplaceCouponRepository()
const latte = { couponCode: 'KORVALATTE', mpcId: 7001 }
const completeCall = '/api/coupons/v2/7001/complete'

let bloc: MarketplaceCouponApplyBloc
afterEach(() => bloc.close())

beforeEach(async () => {
  await signInAs('member@velmor.example')
  await coupons().redeemCoupon(latte)
  bloc = new MarketplaceCouponApplyBloc(latte)
  await stateAfter(bloc, new GetCoupon(), ({ status }) => status === 'success')
})

const confirm = () => stateAfter(bloc, new ApplyCoupon(), hasEnded)
const hasEnded = ({ applyStatus }: MarketplaceCouponApplyState) => ['success', 'failure'].includes(applyStatus)

test('completes the coupon once after a double tap', async () => {
  bloc.add(new ApplyCoupon())
  expect(await confirm()).toMatchObject({
    applyStatus: 'success',
    coupon: { usageCode: expect.stringContaining('7001') },
  })
  expect(sandbox.requests(completeCall)).toHaveLength(1)
  expect((await coupons().getCoupon(latte)).data?.status).toBe('COMPLETED')
})

test('loads the code of a coupon without details', async () => {
  const data = { couponCode: 'KORVALATTE', usageCode: 'LATTE-7001', status: 'REDEEMED' }
  sandbox.addFaults({ path: '/api/coupons/v2/7001', body: { status: 'success', data }, times: 1 })
  const reloaded = stateAfter(bloc, new GetCoupon(), ({ status }) => status !== 'inProgress')
  expect(await reloaded).toMatchObject({ status: 'success', coupon: { usageCode: 'LATTE-7001', detail: null } })
})

test('fails if the coupon was used on another phone', async () => {
  await coupons().completeCoupon(latte)
  const { applyStatus, errorMessage, isUnclear } = await confirm()
  expect([applyStatus, errorMessage, isUnclear]).toEqual(['failure', 'This coupon has been used already.', false])
})

test('checks the status of the coupon after a lost request or response', async () => {
  sandbox.addFaults({ path: completeCall, drop: true, times: 1 })
  expect(await confirm()).toMatchObject({ applyStatus: 'failure', isUnclear: true, errorMessage: null })
  sandbox.addFaults({ path: completeCall, loseResponse: true, times: 1 })
  expect(await confirm()).toMatchObject({ applyStatus: 'success' })
})

test('succeeds after a retry if the coupon was completed by the first attempt', async () => {
  jest.spyOn(MarketplaceCouponRepository.prototype, 'completeCoupon').mockImplementationOnce(async () => {
    await coupons().completeCoupon(latte)
    sandbox.addFaults({ path: '/api/coupons/v2/7001', method: 'GET', status: 500 })
    throw new Error('The connection is lost')
  })
  expect(await confirm()).toMatchObject({ applyStatus: 'failure', isUnclear: true })
  sandbox.clearFaults()
  expect(await confirm()).toMatchObject({ applyStatus: 'success' })
})
