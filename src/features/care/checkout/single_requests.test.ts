import { testCards } from '../../../../sandbox/areas/card_vault'
import { outcomeOf, testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { cardPayments } from '../../../../sandbox/world/care_billing'
import { care } from '../../../../sandbox/world/care_members'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { ApiStatus } from '../../../api/reply'
import type { Unconfirmed } from '../../../api/single_request'
import type { Bloc, EventOf } from '../../../core/bloc'
import type { CarePurchase } from '../care_payment'
import { PaymentMethodLoaded, PlanChangeBloc, PlanChangeConfirmed } from './plan_change_bloc'
import { upgradePriceRequest } from './price_requests'
import { CareRedeemCodeButtonPressed, RedeemCodeBloc } from './redeem_code_bloc'
import { CreditCardSubmitted, PaidAgain, PaymentSubmitted, SubscriptionPaymentBloc } from './subscription_payment_bloc'
import type { CarePlan } from './subscription_steps'

const sandbox = useSandbox({ app: 'care' })

const silver: CarePlan = { carePackage: 'silver', cycle: 3, price: 6180, subscriptionPeriod: null, detail: null }
const isSettled = (status: ApiStatus) => status === 'success' || status === 'failure'
const delayPayment = () => sandbox.changeState({ careCardsDelayed: true })

let profile: CareMemberProfile
async function start(email: string, profileId: number) {
  await signInAs(email)
  const { data: profiles } = await new CareRepository().getCareMemberProfiles()
  const found = profiles.find((candidate) => candidate.profileId === profileId)
  if (!found) throw new Error('The profile is missing')
  profile = found
}

type State = { unconfirmed: Unconfirmed<CarePurchase> | null }

async function tap<Now extends State, Controller>(
  bloc: Bloc<Now> & Controller,
  event: EventOf<Controller>,
  taps: number,
  statusOf: (state: Now) => ApiStatus,
) {
  for (let count = 1; count < taps; count += 1) bloc.add(event)
  const state = await stateAfter(bloc, event, (now) => isSettled(statusOf(now)))
  bloc.close()
  if (statusOf(state) === 'success') return 'done'
  return state.unconfirmed ? outcomeOf(state.unconfirmed) : 'refused'
}

testSingleRequest('a subscription by card', sandbox, {
  call: '/api/care/subscriptions/register',
  lookup: '/api/care/members/profiles',
  isPayment: true,
  start: () => start('member@velmor.example', 2004),
  count: () => cardPayments.count,
  delayPayment,
  send: async (taps, isAgreed) => {
    const bloc = new SubscriptionPaymentBloc(profile, silver)
    const card = new CreditCardSubmitted({ card: cardInputFor(testCards.visa) })
    await stateAfter(bloc, card, ({ cardStatus }) => isSettled(cardStatus))
    const order = new PaymentSubmitted({ shippingAddress, totalAmount: 6180, couponCode: null })
    if (isAgreed) await stateAfter(bloc, order, ({ submitStatus }) => isSettled(submitStatus))
    return tap(bloc, isAgreed ? new PaidAgain() : order, taps, ({ submitStatus }) => submitStatus)
  },
})

testSingleRequest('a voucher', sandbox, {
  call: '/api/care/activation/apply',
  lookup: '/api/care/members/profiles',
  start: () => start('member@velmor.example', 2004),
  count: () => care.members.flatMap(({ bills }) => bills).filter((bill) => bill.billingStatus === 'SUCCESS').length,
  send: async (taps) => {
    const bloc = new RedeemCodeBloc('LZDA3SLVVLMR2025', 'silver')
    const event = new CareRedeemCodeButtonPressed({ profile, shippingAddress })
    const outcome = await tap(bloc, event, taps, ({ status }) => status)
    return outcome === 'refused' && bloc.state.isUnclear ? 'unclear' : outcome
  },
})

testSingleRequest('an upgrade', sandbox, {
  call: '/api/care/payments/charge',
  lookup: '/api/care/subscriptions/4001',
  isPayment: true,
  start: () => start('care@velmor.example', 2007),
  count: () => cardPayments.count,
  delayPayment,
  send: async (taps, isAgreed) => {
    const change = { profile, plan: { ...silver, carePackage: 'gold' } as const, shippingAddress }
    const { quote } = (await upgradePriceRequest(change)(null)).data ?? {}
    const bloc = new PlanChangeBloc(change)
    bloc.add(new PaymentMethodLoaded())
    await untilIdle()
    const event = new PlanChangeConfirmed({ quote, couponCode: null, isAgreed })
    return tap(bloc, event, taps, ({ status }) => status)
  },
})
