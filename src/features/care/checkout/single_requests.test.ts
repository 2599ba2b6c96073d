import { testCards } from '../../../../sandbox/areas/card_vault'
import { testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, until, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { cardPayments } from '../../../../sandbox/world/care_billing'
import { care } from '../../../../sandbox/world/care_members'
import { CareRepository } from '../../../api/care/care_repository'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import type { ApiStatus } from '../../../api/reply'
import { attemptsInProgress, openRequests } from '../../../api/single_request'
import type { PaymentType } from '../../../session/care_package'
import {
  RedeemActivationCodeApplied,
  RedeemActivationCodeBloc,
  RedeemActivationCodeChanged,
} from '../vouchers/redeem_activation_code_bloc'
import { CareSubscriptionBloc, CareSubscriptionPageLoaded } from './care_subscription_bloc'
import { PlanChangeBloc, PlanChangeConfirmed } from './plan_change_bloc'
import { upgradePriceRequest } from './price_requests'
import { CareRedeemCodeButtonPressed, RedeemCodeBloc } from './redeem_code_bloc'
import {
  CarePaymentMethodChanged,
  CreditCardSubmitted,
  PaymentSubmitted,
  SubscriptionPaymentBloc,
} from './subscription_payment_bloc'
import { forgetPurchase } from './subscription_request'
import type { CarePlan } from './subscription_steps'

const sandbox = useSandbox({ app: 'care' })

const mali = 2004
const voucher = 'LZDA3SLVVLMR2025'
const order = { shippingAddress, totalAmount: 6180, couponCode: null }
const card = cardInputFor(testCards.visa)

const isSettled = (status: ApiStatus) => status === 'success' || status === 'failure'
const allBills = () => care.members.flatMap(({ bills }) => bills)
const paidBills = () => allBills().filter(({ billingStatus }) => billingStatus === 'SUCCESS').length

async function openCheckout(carePackage: 'silver' | 'gold' = 'silver') {
  const { data: packages } = await new CareRepository().getCarePackagesPublic()
  const selectedPackage = packages.find(({ name }) => name === carePackage)
  if (!selectedPackage) throw new Error('The package is missing')
  const bloc = new CareSubscriptionBloc({ selectedPackage, selectedCycle: 3 }, 'en')
  const state = await stateAfter(bloc, new CareSubscriptionPageLoaded(), ({ status }) => isSettled(status))
  bloc.close()
  const findProfile = (id: number) => {
    const profile = state.profiles.find(({ profileId }) => profileId === id)
    if (!profile) throw new Error('The profile is missing')
    return profile
  }
  const plan: CarePlan = { carePackage, cycle: 3, price: 6180, subscriptionPeriod: null, detail: null }
  return { ...state, findProfile, plan }
}

type Checkout = Awaited<ReturnType<typeof openCheckout>>

async function pay({ findProfile, plan }: Checkout, method: PaymentType, taps = 1) {
  const bloc = new SubscriptionPaymentBloc(findProfile(mali), plan)
  bloc.add(new CarePaymentMethodChanged({ method }))
  if (method === 'creditCard') {
    await stateAfter(bloc, new CreditCardSubmitted({ card }), ({ cardStatus }) => isSettled(cardStatus))
  }
  for (let tap = 1; tap < taps; tap += 1) bloc.add(new PaymentSubmitted(order))
  const state = await stateAfter(bloc, new PaymentSubmitted(order), ({ submitStatus }) => isSettled(submitStatus))
  bloc.close()
  return state
}

describe.each<[string, PaymentType, () => number]>([
  ['by card', 'creditCard', () => cardPayments.count],
  ['by QR code', 'qrCode', () => allBills().filter(({ qrLink }) => qrLink !== null).length],
])('a subscription', (name, method, count) => {
  testSingleRequest(name, sandbox, {
    call: '/api/care/subscriptions/register',
    lookup: '/api/care/members/profiles',
    start: () => signInAs('member@velmor.example'),
    count,
    ...(method === 'creditCard' && { delayPayment: () => sandbox.changeState({ careCardsDelayed: true }) }),
    send: async (taps) => {
      const checkout = await openCheckout()
      if (checkout.earlierPurchase) return checkout.earlierPurchase.outcome
      const { bought, failure } = await pay(checkout, method, taps)
      if (bought) return method === 'qrCode' ? 'done' : bought.outcome
      return failure?.kind === 'unclear' ? 'unclear' : 'refused'
    },
  })
})

testSingleRequest('a voucher', sandbox, {
  call: '/api/care/activation/apply',
  lookup: '/api/care/members/profiles',
  start: () => signInAs('member@velmor.example'),
  count: paidBills,
  send: async (taps) => {
    const { earlierPurchase, findProfile } = await openCheckout()
    if (earlierPurchase) return 'done'
    const bloc = new RedeemCodeBloc(voucher, 'silver')
    const event = new CareRedeemCodeButtonPressed({ profile: findProfile(mali), shippingAddress })
    for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
    const { status, isUnclear } = await stateAfter(bloc, event, (now) => isSettled(now.status))
    bloc.close()
    return status === 'success' ? 'done' : isUnclear ? 'unclear' : 'refused'
  },
})

testSingleRequest('an upgrade', sandbox, {
  call: '/api/care/payments/charge',
  lookup: '/api/care/subscriptions/4001',
  start: () => signInAs('care@velmor.example'),
  count: () => cardPayments.count,
  hidesPending: true,
  delayPayment: () => sandbox.changeState({ careCardsDelayed: true }),
  send: async (taps) => {
    const { earlierPurchase, profiles, plan } = await openCheckout('gold')
    const [profile] = profiles
    if (earlierPurchase || !profile) return earlierPurchase?.outcome ?? 'done'
    const change = { profile, plan, shippingAddress }
    const { quote } = (await upgradePriceRequest(change)(null)).data ?? {}
    const bloc = new PlanChangeBloc(change)
    const event = new PlanChangeConfirmed({ quote, couponCode: null })
    for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
    const { bought, isUnclear } = await stateAfter(bloc, event, (now) => isSettled(now.status))
    bloc.close()
    return bought?.outcome ?? (isUnclear ? 'unclear' : 'refused')
  },
})

describe('a QR code that is paid after the app was closed', () => {
  const payQrCode = async (billingId: number | null | undefined) => {
    sandbox.changeState({ qrPaidAtCheck: 1 })
    await new CareSubscriptionRepository().checkQrBilling(billingId ?? 0)
  }
  const restartApp = () => openRequests.init()

  test.each<[string, PaymentType]>([
    ['by card', 'creditCard'],
    ['by QR code', 'qrCode'],
  ])('prevents a second payment %s in a checkout that was already open', async (_, method) => {
    await signInAs('member@velmor.example')
    const { bought } = await pay(await openCheckout(), 'qrCode')
    await restartApp()
    const checkout = await openCheckout()
    await payQrCode(bought?.result.bill.billingId)
    const paid = {
      outcome: 'done',
      isEarlier: true,
      result: { bill: { billingStatus: 'SUCCESS', paymentType: 'qrCode' } },
    }
    expect((await pay(checkout, method)).bought).toMatchObject({ ...paid, startedAt: expect.any(Number) })
    expect((await pay(checkout, method)).bought).toMatchObject({ ...paid, startedAt: null })
    expect(sandbox.requests('/api/care/subscriptions/register')).toHaveLength(1)
  })

  test('is reported once, when the checkout opens', async () => {
    await signInAs('member@velmor.example')
    const { bought } = await pay(await openCheckout(), 'qrCode')
    await restartApp()
    await payQrCode(bought?.result.bill.billingId)
    expect((await openCheckout()).earlierPurchase).toMatchObject({ startedAt: bought?.startedAt })
    expect((await openCheckout()).earlierPurchase).toBeNull()
  })
})

test('does not report a purchase again after its receipt was shown', async () => {
  await signInAs('member@velmor.example')
  const { bought } = await pay(await openCheckout(), 'qrCode')
  const { careMember, bill } = bought?.result ?? {}
  sandbox.changeState({ qrPaidAtCheck: 1 })
  await new CareSubscriptionRepository().checkQrBilling(bill?.billingId ?? 0)
  if (careMember) await forgetPurchase(careMember)
  expect((await openCheckout()).earlierPurchase).toBeNull()
})

test.each([
  [
    'payment',
    '/api/care/subscriptions/register',
    async ({ findProfile, plan }: Checkout) => {
      const bloc = new SubscriptionPaymentBloc(findProfile(mali), plan)
      await stateAfter(bloc, new CreditCardSubmitted({ card }), ({ cardStatus }) => isSettled(cardStatus))
      bloc.add(new PaymentSubmitted(order))
      return bloc
    },
  ],
  [
    'voucher',
    '/api/care/activation/apply',
    async ({ findProfile }: Checkout) => {
      const bloc = new RedeemCodeBloc(voucher, 'silver')
      bloc.add(new CareRedeemCodeButtonPressed({ profile: findProfile(mali), shippingAddress }))
      return bloc
    },
  ],
])('reports a %s once if it succeeds after a link has closed the page', async (_, call, submit) => {
  await signInAs('member@velmor.example')
  const release = sandbox.hold(call)
  const bloc = await submit(await openCheckout())
  await until(() => sandbox.requests(call).length > 0)
  bloc.close()
  release()
  await until(() => attemptsInProgress.size === 0)
  expect((await openCheckout()).earlierPurchase).toMatchObject({ outcome: 'done', startedAt: expect.any(Number) })
  expect((await openCheckout()).earlierPurchase).toBeNull()
})

test('finds the subscription if the app was killed while it redeemed the voucher', async () => {
  await signInAs('member@velmor.example')
  const { findProfile } = await openCheckout()
  const before = paidBills()
  sandbox.addFaults({ path: '/api/care/activation/apply', loseResponse: true, hang: true })
  new RedeemCodeBloc(voucher, 'silver').add(
    new CareRedeemCodeButtonPressed({ profile: findProfile(mali), shippingAddress }),
  )
  await until(() => paidBills() > before)
  attemptsInProgress.clear()

  const bloc = new RedeemActivationCodeBloc()
  bloc.add(new RedeemActivationCodeChanged({ activationCode: voucher }))
  const { earlierPurchase } = await stateAfter(bloc, new RedeemActivationCodeApplied(), ({ status }) =>
    isSettled(status),
  )
  expect(earlierPurchase?.result.careMember?.profileId).toBe(mali)
})

test('does not redeem a voucher for another profile after a lost response', async () => {
  await signInAs('member@velmor.example')
  const { profiles, findProfile } = await openCheckout()
  const redeemFor = (profile = findProfile(mali)) =>
    stateAfter(
      new RedeemCodeBloc(voucher, 'silver'),
      new CareRedeemCodeButtonPressed({ profile, shippingAddress }),
      ({ status }) => isSettled(status),
    )
  const release = sandbox.hold('/api/care/activation/apply', { loseResponse: true, times: 1 })
  const firstAttempt = redeemFor()
  await until(() => sandbox.requests('/api/care/activation/apply').length > 0)
  sandbox.addFaults({ path: '/api/care/members/profiles', drop: true })
  release()
  expect(await firstAttempt).toMatchObject({ isUnclear: true })
  sandbox.clearFaults()
  const { earlierPurchase } = await redeemFor(profiles.find(({ profileId }) => profileId !== mali))
  expect(earlierPurchase?.result.careMember?.profileId).toBe(mali)
})
