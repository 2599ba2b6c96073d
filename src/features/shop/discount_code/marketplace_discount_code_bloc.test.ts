import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { changeCart } from '../../../../sandbox/world/shop_carts'
import {
  ApplyDiscountCode,
  DiscountCodeChanged,
  DiscountCodeLoaded,
  MarketplaceDiscountCodeBloc,
  type MarketplaceDiscountCodeState,
  ScannedDiscountCode,
  SelectDiscountCode,
  selectedCouponOf,
} from './marketplace_discount_code_bloc'

const sandbox = useSandbox()
const applyCall = '/api/coupons/code/apply'
const listCall = '/api/coupons/discount/search'

type State = MarketplaceDiscountCodeState
const isLoaded = ({ status }: State) => status === 'success' || status === 'failure'
const hasEnded = (status: State['applyStatus']) => status === 'success' || status === 'failure'
const selectedCode = (state: State) => selectedCouponOf(state)?.discount?.discountCode ?? null
const load = (bloc: MarketplaceDiscountCodeBloc) => stateAfter(bloc, new DiscountCodeLoaded(), isLoaded)

function apply(bloc: MarketplaceDiscountCodeBloc, discountCode: string): Promise<State> {
  bloc.add(new DiscountCodeChanged({ discountCode }))
  return stateAfter(bloc, new ApplyDiscountCode(), ({ applyStatus }) => hasEnded(applyStatus))
}

const scan = (bloc: MarketplaceDiscountCodeBloc, discountCode: string) =>
  stateAfter(bloc, new ScannedDiscountCode({ discountCode }), ({ scanCouponStatus }) => hasEnded(scanCouponStatus))

/** The cart contains vitamins. The member has a coupon for 15% off vitamins. */
beforeEach(async () => {
  await signInAs('member@velmor.example')
  changeCart({ id: 2001 }, { lines: [{ productId: 8, quantity: 2 }] })
})

test('selects the coupon of the cart, and keeps it selected after reloads while it is valid', async () => {
  const bloc = new MarketplaceDiscountCodeBloc('FRIENDS15')
  sandbox.addFaults({ path: listCall, status: 500, times: 1 })
  expect(await load(bloc)).toMatchObject({ status: 'failure', discountCoupons: null })
  expect(selectedCode(await load(bloc))).toBe('FRIENDS15')
  expect(selectedCode(await load(bloc))).toBe('FRIENDS15')
  sandbox.addFaults({ path: listCall, status: 500, times: 1 })
  expect(selectedCode(await load(bloc))).toBe('FRIENDS15')

  const memberProfileCouponId = bloc.state.selectedCouponId ?? 0
  bloc.add(new SelectDiscountCode({ memberProfileCouponId }))
  expect(selectedCode(await load(bloc))).toBeNull()
  bloc.add(new SelectDiscountCode({ memberProfileCouponId: 1 }))
  expect(selectedCode(bloc.state)).toBeNull()
  bloc.add(new SelectDiscountCode({ memberProfileCouponId }))
  changeCart({ id: 2001 }, { lines: [] })
  expect(selectedCode(await load(bloc))).toBeNull()
})

test('selects no coupon if the cart has none', async () => {
  expect(selectedCode(await load(new MarketplaceDiscountCodeBloc()))).toBeNull()
})

test('selects the coupon of a typed or scanned code, even if the response is lost', async () => {
  const bloc = new MarketplaceDiscountCodeBloc()
  await load(bloc)
  expect(selectedCode(await apply(bloc, ' WELCOME100 '))).toBe('WELCOME100')
  expect(bloc.state).toMatchObject({ applyStatus: 'success', applyFault: null })

  sandbox.addFaults({ path: applyCall, loseResponse: true, times: 1 }, { path: listCall, status: 500, times: 1 })
  expect(selectedCode(await apply(bloc, 'TEAMVELMOR'))).toBe('TEAMVELMOR')

  expect(selectedCode(await scan(bloc, `${sandbox.url}/c/WELCOME100?metadata=5`))).toBe('WELCOME100')
  expect(sandbox.requests(applyCall).at(-1)?.body).toEqual({
    couponCode: 'WELCOME100',
    metadata: 5,
    method: 'MARKETPLACE_CHECKOUT_SCAN',
  })
})

test.each([{ discountCode: 'WELCOME100', discount: 100 }, null])(
  'selects a coupon if the server does not say whether it applies to the cart: %j',
  async (discount) => {
    const bloc = new MarketplaceDiscountCodeBloc()
    const coupon = { couponCode: 'WELCOME100', memberProfileCouponId: 7 }
    const data = [{ coupon, discount }]
    sandbox.addFaults({ path: applyCall, body: { status: 'success', data: coupon } })
    sandbox.addFaults({ path: listCall, body: { status: 'success', data } })
    expect((await apply(bloc, 'WELCOME100')).selectedCouponId).toBe(7)
  },
)

test('reports why a code was not applied, and keeps the selection', async () => {
  const bloc = new MarketplaceDiscountCodeBloc('FRIENDS15')
  await load(bloc)
  changeCart({ id: 2001 }, { lines: [{ productId: 8, quantity: 1 }] })
  const faults = []
  for (const code of ['WELCOME100', 'KORVALATTE', 'NONSENSE']) faults.push((await apply(bloc, code)).applyFault)
  sandbox.addFaults({ path: applyCall, drop: true })
  faults.push((await apply(bloc, 'TEAMVELMOR')).applyFault)
  expect(faults).toEqual([
    { reason: 'notCompatible', warning: expect.objectContaining({ en: expect.stringMatching(/^Add products for/) }) },
    { reason: 'notCompatible', warning: null },
    { reason: 'invalid', message: 'This coupon does not exist.' },
    { reason: 'requestFailed', message: null },
  ])
  expect(selectedCode(bloc.state)).toBe('FRIENDS15')
  bloc.add(new DiscountCodeChanged({ discountCode: 'T' }))
  expect(bloc.state).toMatchObject({ applyStatus: 'initial', applyFault: null })
})

test.each(['WELCOME100', 'https://elsewhere.example/c/WELCOME100', 'https://velmor.example/x'])(
  'rejects the scanned text "%s" without a request',
  async (text) => {
    const bloc = new MarketplaceDiscountCodeBloc()
    expect(await scan(bloc, text)).toMatchObject({
      scanCouponStatus: 'failure',
      scanCouponFault: { reason: 'invalid' },
    })
    expect(sandbox.requests(applyCall)).toEqual([])
  },
)

test('ignores a coupon list that was requested before a code was applied', async () => {
  const bloc = new MarketplaceDiscountCodeBloc()
  await load(bloc)
  const release = sandbox.hold(listCall, { body: { status: 'success', data: [] }, times: 1 })
  bloc.add(new DiscountCodeLoaded())
  await untilIdle()
  await apply(bloc, 'WELCOME100')
  release()
  await untilIdle()
  expect(selectedCode(bloc.state)).toBe('WELCOME100')
})
