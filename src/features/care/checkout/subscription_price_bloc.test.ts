import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
import { subscriptionPriceRequest } from './price_requests'
import {
  ApplyDiscount,
  CarePriceLoaded,
  DiscountCodeChanged,
  RemoveDiscount,
  SubscriptionPriceBloc,
  type SubscriptionPriceState,
} from './subscription_price_bloc'

const sandbox = useSandbox({ app: 'care' })
const priceCall = '/api/care/coupons/validate'

let bloc: SubscriptionPriceBloc
afterEach(() => bloc.close())

async function open(codeFromLink?: string) {
  await signInAs('nokit@velmor.example')
  const { data } = await new CareRepository().getCareMemberProfiles()
  const [kanya] = data
  if (!kanya) throw new Error('The profile of Kanya is missing')
  const plan = { carePackage: 'silver', cycle: 3, price: 6180, subscriptionPeriod: null, detail: null } as const
  bloc = new SubscriptionPriceBloc(subscriptionPriceRequest(kanya, plan), plan.price, codeFromLink)
  return load()
}

const load = () => stateAfter(bloc, new CarePriceLoaded(), ({ status }) => status === 'success' || status === 'failure')
const isChecked = ({ discountCodeStatus }: SubscriptionPriceState) =>
  discountCodeStatus === 'success' || discountCodeStatus === 'failure'
const apply = (code: string) => {
  bloc.add(new DiscountCodeChanged({ code }))
  return stateAfter(bloc, new ApplyDiscount(), isChecked)
}
const totalAndCode = ({ price, appliedDiscountCode }: SubscriptionPriceState) => [
  price?.totalAmount,
  appliedDiscountCode,
]

test('deducts the discount until the code is removed', async () => {
  expect(totalAndCode(await open())).toEqual([6180, null])
  expect(totalAndCode(await apply('CARE500'))).toEqual([5680, 'CARE500'])
  const refused = await apply('SUMMER24')
  expect(refused).toMatchObject({ discountCodeStatus: 'failure', discountErrorText: 'This code has expired.' })
  expect(totalAndCode(refused)).toEqual([5680, 'CARE500'])
  expect(totalAndCode(await load())).toEqual([5680, 'CARE500'])

  sandbox.addFaults({ path: priceCall, drop: true, times: 1 })
  const kept = await stateAfter(bloc, new RemoveDiscount(), isChecked)
  expect([kept.discountCodeStatus, ...totalAndCode(kept)]).toEqual(['failure', 5680, 'CARE500'])
  expect(totalAndCode(await stateAfter(bloc, new RemoveDiscount(), isChecked))).toEqual([6180, null])
})

test('refuses an empty code without a request', async () => {
  await open()
  const before = sandbox.requests(priceCall).length
  expect(await apply('')).toMatchObject({ discountCodeStatus: 'failure' })
  expect(sandbox.requests(priceCall)).toHaveLength(before)
})

test('applies the code from a link, or returns the reason why it is refused', async () => {
  expect(totalAndCode(await open('WELCOME10'))).toEqual([5562, 'WELCOME10'])
  const refused = await open('SUMMER24')
  expect(refused).toMatchObject({ status: 'success', discountErrorText: 'This code has expired.' })
  expect(totalAndCode(refused)).toEqual([6180, null])
})

test('refuses a typed code or a code from a link if the server ignores it', async () => {
  const withoutDiscount = { status: 'success', data: { originalPrice: 6180, totalAmount: 6180 } }
  sandbox.addFaults({ path: priceCall, body: withoutDiscount })
  for (const state of [await open('WELCOME10'), await apply('WELCOME10')]) {
    expect([state.discountCodeStatus, ...totalAndCode(state)]).toEqual(['failure', 6180, null])
  }
})

test('keeps the code from a link for a retry if the price request fails', async () => {
  sandbox.addFaults({ path: priceCall, drop: true, times: 1 })
  expect(await open('WELCOME10')).toMatchObject({ status: 'failure', price: null })
  expect(totalAndCode(await load())).toEqual([5562, 'WELCOME10'])
})

test.each([{ status: 'error' }, { status: 'success' }, { status: 'success', data: { discountAmount: 0 } }])(
  'uses the catalog price if the response is %j',
  async (body) => {
    sandbox.addFaults({ path: priceCall, body })
    expect(totalAndCode(await open())).toEqual([6180, null])
  },
)
