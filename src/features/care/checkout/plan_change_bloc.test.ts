import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
import { PaymentMethodLoaded, PlanChangeBloc, PlanChangeConfirmed, type PlanChangeState } from './plan_change_bloc'
import { upgradePriceRequest } from './price_requests'
import type { CarePlan } from './subscription_steps'

const sandbox = useSandbox({ app: 'care' })
const chargeCall = '/api/care/payments/charge'

const shippingAddress = {
  address: '88/12 Soi Ari 4',
  subDistrict: 'Sam Sen Nai',
  district: 'Phaya Thai',
  province: 'Bangkok',
  zipCode: '10400',
  phone: '0844455566',
}

const isSettled = ({ status }: PlanChangeState) => status === 'success' || status === 'failure'

/** Prepares a plan change for Siriporn, who has paid for three months of Silver and has one month left. */
async function prepareChange(plan: Pick<CarePlan, 'carePackage' | 'cycle'>) {
  await signInAs('care@velmor.example')
  const { data } = await new CareRepository().getCareMemberProfiles()
  const [profile] = data
  if (!profile) throw new Error('The profile of Siriporn is missing')
  const change = { profile, plan: { price: null, subscriptionPeriod: null, detail: null, ...plan }, shippingAddress }
  return { change, bloc: new PlanChangeBloc(change) }
}

test('charges the saved card for an upgrade', async () => {
  const { change, bloc } = await prepareChange({ carePackage: 'gold', cycle: 3 })
  expect((await upgradePriceRequest(change)('CARE500')).data?.discountAmount).toBe(500)
  const { data } = await upgradePriceRequest(change)(null)
  const { quote } = data ?? {}
  await stateAfter(bloc, new PaymentMethodLoaded(), ({ lastDigits }) => lastDigits === '0424')
  const { bought } = await stateAfter(bloc, new PlanChangeConfirmed({ quote, couponCode: null }), isSettled)
  expect(sandbox.requests(chargeCall)).toMatchObject([{ body: { billingId: quote?.billingId, upgrade: true } }])
  expect(bought).toMatchObject({
    outcome: 'done',
    result: {
      careMember: { packageName: 'gold' },
      bill: { billingId: quote?.billingId, totalAmount: data?.totalAmount },
    },
  })
})

const formerBill = { billingId: 7, billingStatus: 'SUCCESS', paymentType: 'QR' }
test.each([
  ['a receipt that does not say whether it is paid', { chargeData: { billingId: 8 } }, 'done'],
  [
    'a QR code although there is a receipt for an earlier bill',
    { chargeData: { billingId: 8, billingStatus: 'PENDING', paymentType: 'QR' }, successBilling: formerBill },
    'pending',
  ],
])('believes %s', async (_, data, outcome) => {
  const { change, bloc } = await prepareChange({ carePackage: 'gold', cycle: 3 })
  const { quote } = (await upgradePriceRequest(change)(null)).data ?? {}
  sandbox.addFaults({ path: chargeCall, body: { status: 'success', data } })
  const { bought } = await stateAfter(bloc, new PlanChangeConfirmed({ quote, couponCode: null }), isSettled)
  expect(bought).toMatchObject({ outcome, result: { bill: { billingId: 8 } } })
})

test('returns a receipt for an upgrade although the server cannot return the record of the member', async () => {
  const { change, bloc } = await prepareChange({ carePackage: 'gold', cycle: 3 })
  const { quote } = (await upgradePriceRequest(change)(null)).data ?? {}
  sandbox.addFaults({ path: '/api/care/subscriptions/4001', status: 500 })
  const { bought } = await stateAfter(bloc, new PlanChangeConfirmed({ quote, couponCode: null }), isSettled)
  const careMember = { id: 4001, packageName: 'gold', memberProfile: { firstName: change.profile.firstName } }
  expect(bought?.result).toMatchObject({ careMember, bill: { billingId: quote?.billingId } })
})

test('asks after a lost response if the plan already had the name of the new package', async () => {
  const { change, bloc } = await prepareChange({ carePackage: 'gold', cycle: 3 })
  const { quote } = (await upgradePriceRequest(change)(null)).data ?? {}
  const data = { careMember: { id: 4001, packageName: 'gold', omiseTokenDetail: { last_digits: '0424' } } }
  sandbox.addFaults(
    { path: '/api/care/subscriptions/4001', method: 'GET', body: { status: 'success', data } },
    { path: chargeCall, drop: true },
  )
  await stateAfter(bloc, new PaymentMethodLoaded(), ({ lastDigits }) => lastDigits === '0424')
  const event = new PlanChangeConfirmed({ quote, couponCode: null })
  expect(await stateAfter(bloc, event, isSettled)).toMatchObject({ bought: null, unconfirmed: { isEarlier: false } })
})

test('treats an upgrade as refused if its bill was not paid', async () => {
  const { change, bloc } = await prepareChange({ carePackage: 'gold', cycle: 3 })
  const { data } = await upgradePriceRequest(change)(null)
  sandbox.changeState({ careCardsDeclinedAs: 'EXPIRED' })
  const refused = await stateAfter(bloc, new PlanChangeConfirmed({ quote: data?.quote, couponCode: null }), isSettled)
  expect(refused).toMatchObject({ status: 'failure', unconfirmed: null, bought: null })
})

test('orders a change for the next bill without a charge, even if the first response is lost', async () => {
  const { bloc } = await prepareChange({ carePackage: 'standard', cycle: 6 })
  sandbox.addFaults({ path: '/api/care/subscriptions/4001/upgrade', loseResponse: true, times: 1 })
  const { bought } = await stateAfter(bloc, new PlanChangeConfirmed({ couponCode: 'WELCOME10' }), isSettled)
  expect(bought?.result).toMatchObject({
    careMember: { packageName: 'silver' },
    bill: { packageName: 'standard', cycleNo: 6 },
  })
  expect(sandbox.requests(chargeCall)).toEqual([])
})

test('reports a refused coupon even if the saved card could not be loaded', async () => {
  const { bloc } = await prepareChange({ carePackage: 'standard', cycle: 6 })
  sandbox.addFaults({ path: '/api/care/subscriptions/4001', drop: true, times: 1 })
  bloc.add(new PaymentMethodLoaded())
  const refused = await stateAfter(bloc, new PlanChangeConfirmed({ couponCode: 'SUMMER24' }), isSettled)
  expect(refused).toMatchObject({ errorCode: 'COUPON_EXPIRED', errorMessage: 'This code has expired.' })
})
