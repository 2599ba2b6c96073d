import { testCards } from '../../../sandbox/areas/card_vault'
import { outcomeOf, testSingleRequest } from '../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../sandbox/test_helpers'
import { cardInputFor, createCardToken, signInAs } from '../../../sandbox/test_users'
import { cardPayments } from '../../../sandbox/world/care_billing'
import { consultations } from '../../../sandbox/world/care_consultations'
import { care } from '../../../sandbox/world/care_members'
import { CareSubscriptionRepository } from '../../api/care/subscription_repository'
import type { Bloc, EventOf } from '../../core/bloc'
import type { FormStatus } from '../../ui/inputs/input'
import { AddressInput } from '../../ui/inputs/inputs'
import { CarePaymentBloc, PayNowButtonPressed } from './bill_payment/care_payment_bloc'
import { CareBloc, CarePageLoaded, CareRenewSubscription, SkipConsultEvent } from './home/care_bloc'
import type { CarePaymentPageArguments } from './route_arguments'
import {
  CareCancelButtonSubmitted,
  CareRenewButtonSubmitted,
  CareSettingBloc,
  CareSettingLoaded,
} from './subscription/care_setting_bloc'
import { CreditCardSubmitted as CardChanged, ChangePaymentMethodBloc } from './subscription/change_payment_method_bloc'
import {
  CareSettingEditShippingAddressLoaded,
  CareShippingAddressChanged,
  CareShippingAddressUpdateButtonPressed,
  canCheckAddress,
  EditShippingAddressBloc,
} from './subscription/edit_shipping_address_bloc'
import type { RenewalState } from './subscription/renew_subscription'

const sandbox = useSandbox({ app: 'care' })
const siriporn = 'care@velmor.example'
const lookup = '/api/care/subscriptions/4001'
const isSettled = (status: string) => status !== 'initial' && status !== 'inProgress'

async function submitForm<State extends { status: FormStatus; errorMessage: string | null }, Controller>(
  bloc: Bloc<State> & Controller,
  makeEvent: () => EventOf<Controller>,
  taps: number,
) {
  for (let tap = 1; tap < taps; tap += 1) bloc.add(makeEvent())
  const { status, errorMessage } = await stateAfter(bloc, makeEvent(), (now) => /Success|Failure/.test(now.status))
  bloc.close()
  return status === 'submissionSuccess' ? 'done' : errorMessage === null ? 'unclear' : 'refused'
}

let bill: CarePaymentPageArguments
testSingleRequest('a bill payment by card', sandbox, {
  call: '/api/care/payments/charge',
  lookup,
  isPayment: true,
  start: async () => {
    await signInAs(siriporn)
    sandbox.changeState({ care: { [siriporn]: 'cardRefused' } })
    await new CareSubscriptionRepository().updateCreditCard(4001, await createCardToken(testCards.visa))
    const { data } = await new CareSubscriptionRepository().getSubscription(4001)
    if (!data?.careMember || !data.currentBilling) throw new Error('There is no bill')
    const { careMember, currentBilling: billing } = data
    bill = { careMemberId: 4001, careMember, billing, isUpgradeNow: false }
  },
  count: () => cardPayments.count,
  delayPayment: () => sandbox.changeState({ careCardsDelayed: true }),
  send: async (taps, isAgreed) => {
    const bloc = new CarePaymentBloc(bill)
    const event = new PayNowButtonPressed({ isAgreed })
    for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
    const { submitCreditStatus, unconfirmed } = await stateAfter(bloc, event, (now) =>
      isSettled(now.submitCreditStatus),
    )
    bloc.close()
    if (unconfirmed) return outcomeOf(unconfirmed)
    return submitCreditStatus === 'success' ? 'done' : 'refused'
  },
})

async function renew<State extends RenewalState & { status: string }, Controller>(
  bloc: Bloc<State> & Controller,
  loaded: EventOf<Controller>,
  event: EventOf<Controller>,
  taps: number,
) {
  // After a lost response, the app compares the subscription with the one that the page has loaded.
  await stateAfter(bloc, loaded, ({ status }) => isSettled(status))
  for (let tap = 1; tap < taps; tap += 1) bloc.add(event)
  const { renewStatus, unconfirmedRenewal } = await stateAfter(bloc, event, (now) => isSettled(now.renewStatus))
  bloc.close()
  if (unconfirmedRenewal) return outcomeOf(unconfirmedRenewal)
  return renewStatus === 'success' ? 'done' : 'refused'
}

const renewOnHomePage = (taps: number, isAgreed: boolean) =>
  renew(new CareBloc(false), new CarePageLoaded(), new CareRenewSubscription({ isAgreed }), taps)
const renewOnSubscriptionPage = (taps: number, isAgreed: boolean) =>
  renew(new CareSettingBloc(), new CareSettingLoaded(), new CareRenewButtonSubmitted({ isAgreed }), taps)

describe.each([
  ['the home page', renewOnHomePage],
  ['the subscription page', renewOnSubscriptionPage],
])('on %s', (_, send) => {
  testSingleRequest('a renewal', sandbox, {
    call: `${lookup}/renew`,
    lookup,
    isPayment: true,
    start: async () => {
      await signInAs(siriporn)
      sandbox.changeState({ care: { [siriporn]: 'ended' }, features: { careCard: false } })
    },
    count: () => cardPayments.count,
    send,
  })
})

testSingleRequest('a cancellation', sandbox, {
  call: `${lookup}/cancel`,
  lookup,
  start: () => signInAs(siriporn),
  count: () => care.members.filter(({ canceledBill }) => canceledBill).length,
  send: async (taps) => {
    const bloc = new CareSettingBloc()
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new CareCancelButtonSubmitted())
    const { submitStatus, cancelFailure } = await stateAfter(bloc, new CareCancelButtonSubmitted(), (now) =>
      isSettled(now.submitStatus),
    )
    bloc.close()
    return submitStatus === 'success' ? 'done' : cancelFailure === null ? 'unclear' : 'refused'
  },
})

testSingleRequest('a request to skip the follow-up call', sandbox, {
  call: '/api/care/appointments/skip-follow-up',
  lookup,
  start: async () => {
    await signInAs(siriporn)
    sandbox.changeState({ consultations: { [siriporn]: 'FOLLOWUP' } })
  },
  count: () => consultations.all.filter(({ status }) => status === 'SUCCESS').length,
  send: async (taps) => {
    const consultId = consultations.all.at(-1)?.consultId ?? 0
    const bloc = new CareBloc(false)
    for (let tap = 1; tap < taps; tap += 1) bloc.add(new SkipConsultEvent({ consultId }))
    const { skipConsultStatus, skipFailure } = await stateAfter(bloc, new SkipConsultEvent({ consultId }), (now) =>
      isSettled(now.skipConsultStatus),
    )
    bloc.close()
    return skipConsultStatus === 'success' ? 'done' : skipFailure === null ? 'unclear' : 'refused'
  },
})

testSingleRequest('a change of the address', sandbox, {
  call: '/api/care/subscriptions/changeAddress',
  lookup,
  start: () => signInAs(siriporn),
  count: () => care.members.filter(({ address }) => address.address === '99/9 Soi Ari 5').length,
  isLookupRequired: true,
  send: async (taps) => {
    const bloc = new EditShippingAddressBloc()
    const loaded = new CareSettingEditShippingAddressLoaded()
    await stateAfter(bloc, loaded, (state) => isSettled(state.pageStatus) && canCheckAddress(state))
    const form = { ...bloc.state.shippingAddress, address: AddressInput.dirty('99/9 Soi Ari 5') }
    bloc.add(new CareShippingAddressChanged({ form }))
    return submitForm(bloc, () => new CareShippingAddressUpdateButtonPressed(), taps)
  },
})

testSingleRequest('a change of the card', sandbox, {
  call: '/api/care/payments/changetoken',
  lookup,
  start: () => signInAs(siriporn),
  count: () => care.members.filter((member) => member.card?.lastDigits === '4444').length,
  send: (taps) =>
    submitForm(
      new ChangePaymentMethodBloc(),
      () => new CardChanged({ card: cardInputFor(testCards.mastercard) }),
      taps,
    ),
})
