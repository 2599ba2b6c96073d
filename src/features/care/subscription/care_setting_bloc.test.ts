import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { createCardToken, signInAs } from '../../../../sandbox/test_users'
import { care } from '../../../../sandbox/world/care_members'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import {
  CareCancelButtonSubmitted,
  CareRenewButtonSubmitted,
  CareSettingBloc,
  CareSettingLoaded,
  type CareSettingState,
} from './care_setting_bloc'

const sandbox = useSandbox({ app: 'care' })
const siriporn = 'care@velmor.example'
const calls = (name: string) => sandbox.requests(`/api/care/subscriptions/4001/${name}`)
const isSettled = (status: string) => status === 'success' || status === 'failure'

let bloc: CareSettingBloc
beforeEach(async () => {
  await signInAs(siriporn)
  bloc = new CareSettingBloc()
})
afterEach(() => bloc.close())

const load = () => stateAfter(bloc, new CareSettingLoaded(), ({ status }) => isSettled(status))
const cancel = () => stateAfter(bloc, new CareCancelButtonSubmitted(), ({ submitStatus }) => isSettled(submitStatus))
const renew = () => stateAfter(bloc, new CareRenewButtonSubmitted(), ({ renewStatus }) => renewStatus !== 'inProgress')
const paymentsMade = async () => (await new CareSubscriptionRepository().getSuccessPayments(4001)).data.length

test('cancels and renews the subscription only once, despite repeated taps', async () => {
  // This discount does not apply to the next bill.
  for (const { bills } of care.members) for (const bill of bills) Object.assign(bill, { totalAmount: 5680 })
  expect(await load()).toMatchObject({
    subscription: { careMember: { paymentStatus: 'PAID' }, lastCancelBilling: null },
    nextMonths: { cycle: 3, totalAmount: 6180 },
  })
  bloc.add(new CareCancelButtonSubmitted())
  expect(await cancel()).toMatchObject({ submitStatus: 'success' })
  expect(calls('cancel')).toHaveLength(1)
  expect(await load()).toMatchObject({
    subscription: { careMember: { paymentStatus: 'EXPIRED' }, lastCancelBilling: { totalAmount: 6180 } },
  })

  const paid = await paymentsMade()
  bloc.add(new CareRenewButtonSubmitted())
  expect(await renew()).toMatchObject({ renewStatus: 'success', renewType: 'ACTIVE' })
  expect(calls('renew')).toHaveLength(1)
  expect(await paymentsMade()).toBe(paid)
  expect(await load()).toMatchObject({ subscription: { lastCancelBilling: null } })
})

test.each([
  ['a payment', 'ended', { paymentStatus: 'PAID' }, 'success'],
  ['further payments', 'voucher', { paymentStatus: 'PAID', isRecurring: true }, 'success'],
  ['an unchanged plan', 'ended', { paymentStatus: 'EXPIRED', isRecurring: true }, 'failure'],
] as const)(
  'recognizes from %s whether the plan was renewed if the response is lost',
  async (_, plan, careMember, renewStatus) => {
    sandbox.changeState({ care: { [siriporn]: plan } })
    await load()
    sandbox.addFaults(
      { path: '/api/care/subscriptions/4001', body: { status: 'success', data: { careMember } } },
      { path: '/api/care/subscriptions/4001/renew', drop: true },
    )
    const unconfirmedRenewal = renewStatus === 'failure' ? { isEarlier: false } : null
    expect(await renew()).toMatchObject({ renewStatus, unconfirmedRenewal })
  },
)

test('sends the renewal even if the plan is active or has an unpaid QR code', async () => {
  await renew()
  sandbox.changeState({ care: { [siriporn]: 'qrDue' } })
  sandbox.addFaults({ path: '/api/care/payments/checkQrBilling', status: 400, body: { message: 'Expired' } })
  expect(await renew()).toMatchObject({ renewStatus: 'success', renewType: 'ACTIVE' })
  expect(calls('renew')).toHaveLength(2)
})

test.each([
  ['a plan', 'ended'],
  ['a voucher plan that has ended since the page was loaded', 'voucher'],
] as const)('asks before another payment while the renewal of %s is pending', async (_, loadedPlan) => {
  sandbox.changeState({ care: { [siriporn]: loadedPlan } })
  await new CareSubscriptionRepository().updateCreditCard(4001, await createCardToken(testCards.visa))
  await load()
  sandbox.changeState({ care: { [siriporn]: 'ended' }, careCardsDelayed: true })
  expect(await renew()).toMatchObject({ renewStatus: 'success', renewType: 'ACTIVE' })
  expect(await renew()).toMatchObject({ unconfirmedRenewal: { isEarlier: true, result: null } })
  expect(calls('renew')).toHaveLength(1)
})

test('records the payment of a QR code before it cancels the subscription', async () => {
  sandbox.changeState({ care: { [siriporn]: 'qrDue' }, qrPaidAtCheck: 1 })
  await load()
  const paid = await paymentsMade()
  expect(await cancel()).toMatchObject({ submitStatus: 'success' })
  expect(await paymentsMade()).toBe(paid + 1)
})

test.each([
  ['an expired payment', { careMember: { paymentStatus: 'EXPIRED' } }, 'success'],
  ['a canceled bill', { careMember: {}, lastCancelBilling: { totalAmount: 6180 } }, 'success'],
  ['no further payments', { careMember: { isRecurring: false } }, 'success'],
  ['an unchanged plan', { careMember: { isRecurring: true } }, 'failure'],
])('recognizes from %s whether the plan was canceled if the response is lost', async (_, data, submitStatus) => {
  await load()
  sandbox.addFaults(
    { path: '/api/care/subscriptions/4001', body: { status: 'success', data } },
    { path: '/api/care/subscriptions/4001/cancel', drop: true },
  )
  expect(await cancel()).toMatchObject({ submitStatus })
})

test('cancels the plan even if the server refuses to check the QR code', async () => {
  sandbox.changeState({ care: { [siriporn]: 'qrDue' } })
  await load()
  const body = { status: 'error', message: 'This bill has expired' }
  sandbox.addFaults({ path: '/api/care/payments/checkQrBilling', status: 400, body })
  expect(await cancel()).toMatchObject({ submitStatus: 'success' })
})

test('lets the server decide whether a renewal needs another card', async () => {
  sandbox.changeState({ care: { [siriporn]: 'cardRefused' } })
  expect(await renew()).toMatchObject({ renewStatus: 'failure', refusal: expect.stringContaining('declined') })
  sandbox.changeState({ care: { [siriporn]: 'voucher' } })
  expect(await load()).toMatchObject({ nextMonths: { cycle: 3, totalAmount: 6180 } })
  expect(await renew()).toMatchObject({ renewStatus: 'failure', refusal: 'Please add a card first.' })
  await new CareSubscriptionRepository().updateCreditCard(4001, await createCardToken(testCards.mastercard))
  expect(await renew()).toMatchObject({ renewStatus: 'success', renewType: 'ACTIVE' })
})

test.each<[string, object, Partial<CareSettingState>]>([
  ['the request is refused', { body: { status: 'error', message: 'Not now' } }, { errorMessage: 'Not now' }],
  ['the response has no member', { body: { status: 'success', data: {} } }, { errorMessage: '' }],
  ['there is no response', { drop: true }, { errorMessage: null }],
])('can be reloaded if %s', async (_, fault, expected) => {
  sandbox.addFaults({ path: '/api/care/subscriptions', times: 1, ...fault })
  expect(await load()).toMatchObject({ status: 'failure', ...expected })
  expect(await load()).toMatchObject({ status: 'success', subscription: { careMember: { id: 4001 } } })
})

test('sends no request if the profile has no subscription', async () => {
  await signInAs('nokit@velmor.example')
  const before = sandbox.requests().length
  expect(await load()).toMatchObject({ status: 'success', subscription: null })
  expect(sandbox.requests()).toHaveLength(before)
})
