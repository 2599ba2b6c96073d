import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { signInAs } from '../../../../sandbox/visitors'
import { CareRepository } from '../../../api/care/care_repository'
import { priceOfMonths } from './price_questions'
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

async function open(promisedCode?: string) {
  await signInAs('nokit@velmor.example')
  const { data } = await new CareRepository().getCareMemberProfiles()
  const [kanya] = data
  if (!kanya) throw new Error('she is not there')
  const plan = { carePackage: 'silver', cycle: 3, price: 6180, subscriptionPeriod: null, detail: null } as const
  bloc = new SubscriptionPriceBloc(priceOfMonths(kanya, plan), plan.price, promisedCode)
  return load()
}

const load = () => stateAfter(bloc, new CarePriceLoaded(), ({ status }) => status === 'success' || status === 'failure')
const isChecked = ({ discountCodeStatus }: SubscriptionPriceState) =>
  discountCodeStatus === 'success' || discountCodeStatus === 'failure'
const apply = (code: string) => {
  bloc.add(new DiscountCodeChanged({ code }))
  return stateAfter(bloc, new ApplyDiscount(), isChecked)
}
const bill = ({ price, appliedDiscountCode }: SubscriptionPriceState) => [price?.totalAmount, appliedDiscountCode]

test('a code takes its part off the price, until it is removed', async () => {
  expect(bill(await open())).toEqual([6180, null])
  expect(bill(await apply('CARE500'))).toEqual([5680, 'CARE500'])
  expect(bill(await load())).toEqual([5680, 'CARE500'])
  const refused = await apply('SUMMER24')
  expect(refused).toMatchObject({ discountCodeStatus: 'failure', discountErrorText: 'This code has expired.' })
  expect(bill(refused)).toEqual([5680, 'CARE500'])

  sandbox.faults({ path: priceCall, drop: true, times: 1 })
  const kept = await stateAfter(bloc, new RemoveDiscount(), isChecked)
  expect([kept.discountCodeStatus, ...bill(kept)]).toEqual(['failure', 5680, 'CARE500'])
  expect(bill(await stateAfter(bloc, new RemoveDiscount(), isChecked))).toEqual([6180, null])
})

test('an empty code is no question for the servers', async () => {
  await open()
  const asked = sandbox.requests(priceCall).length
  expect(await apply('')).toMatchObject({ discountCodeStatus: 'failure' })
  expect(sandbox.requests(priceCall)).toHaveLength(asked)
})

test('a code that a link has promised is applied, or the buyer hears why not', async () => {
  expect(bill(await open('WELCOME10'))).toEqual([5562, 'WELCOME10'])
  const refused = await open('SUMMER24')
  expect(refused).toMatchObject({ status: 'success', discountErrorText: 'This code has expired.' })
  expect(bill(refused)).toEqual([6180, null])
  const withoutDiscount = { status: 'success', data: { originalPrice: 6180, totalAmount: 6180 } }
  sandbox.faults({ path: priceCall, body: withoutDiscount, times: 1 })
  const ignored = await open('WELCOME10')
  expect([ignored.discountCodeStatus, ...bill(ignored)]).toEqual(['failure', 6180, null])
})

test('without an answer there is no price, and the promised code is not forgotten', async () => {
  sandbox.faults({ path: priceCall, drop: true, times: 1 })
  expect(await open('WELCOME10')).toMatchObject({ status: 'failure', price: null })
  expect(bill(await load())).toEqual([5562, 'WELCOME10'])
})

test('where the servers know of no discounts, the price of the catalogue holds', async () => {
  sandbox.faults({ path: priceCall, body: { status: 'error' } })
  expect(bill(await open())).toEqual([6180, null])
})
