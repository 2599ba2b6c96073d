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

test('applies a code that lowers only later bills', async () => {
  sandbox.addFaults({
    path: priceCall,
    body: { status: 'success', data: { totalAmount: 6180, userDiscountLifetime: 300 } },
  })
  expect(totalAndCode(await open('FRIEND'))).toEqual([6180, 'FRIEND'])
  expect(totalAndCode(await apply('FRIEND2'))).toEqual([6180, 'FRIEND2'])
})

test('returns the price without the code if the server refuses the code with HTTP 400', async () => {
  const body = { status: 'error', message: 'Only for new customers' }
  sandbox.addFaults({ path: priceCall, status: 400, body, times: 1 })
  const refused = await open('WELCOME10')
  expect(refused).toMatchObject({ status: 'success', discountCodeStatus: 'failure', discountErrorText: body.message })
  expect(totalAndCode(refused)).toEqual([6180, null])
})

test('keeps the code from a link for a retry if the price request fails', async () => {
  sandbox.addFaults({ path: priceCall, drop: true, times: 1 })
  expect(await open('WELCOME10')).toMatchObject({ status: 'failure', price: null })
  expect(totalAndCode(await load())).toEqual([5562, 'WELCOME10'])
})

test.each([
  { body: { status: 'error' } },
  { body: { status: 'success', data: { discountAmount: 0 } } },
  { status: 400 },
  { status: 500 },
])('uses the catalog price if the response is %j', async (fault) => {
  sandbox.addFaults({ path: priceCall, ...fault })
  expect(totalAndCode(await open())).toEqual([6180, null])
})
