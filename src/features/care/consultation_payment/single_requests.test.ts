import { testCards } from '../../../../sandbox/areas/card_vault'
import { outcomeOf, testSingleRequest } from '../../../../sandbox/single_requests'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, signInAs } from '../../../../sandbox/test_users'
import { cardPayments } from '../../../../sandbox/world/care_billing'
import {
  CareConsultPaymentBloc,
  CareConsultPaymentLoaded,
  CreditCardSubmitted,
  PaidAgain,
} from './care_consult_payment_bloc'

const sandbox = useSandbox({ app: 'care' })

testSingleRequest('a payment for a consultation', sandbox, {
  call: '/api/care/pre-consult/charge',
  lookup: '/api/care/pre-consult/2005/payment-status',
  isPayment: true,
  start: () => signInAs('nokit@velmor.example'),
  count: () => cardPayments.count,
  delayPayment: () => sandbox.changeState({ careCardsDelayed: true }),
  send: async (taps, isAgreed) => {
    const bloc = new CareConsultPaymentBloc('PRE_CONSULT')
    await stateAfter(bloc, new CareConsultPaymentLoaded(), ({ status }) => status === 'success')
    const send = (makeEvent: () => CreditCardSubmitted | PaidAgain) => {
      for (let tap = 1; tap < taps; tap += 1) bloc.add(makeEvent())
      return stateAfter(bloc, makeEvent(), ({ submitStatus }) => submitStatus !== 'inProgress')
    }
    let state = await send(() => new CreditCardSubmitted({ card: cardInputFor(testCards.visa) }))
    if (isAgreed) state = await send(() => new PaidAgain({ isAgreed }))
    bloc.close()
    if (state.submitStatus === 'success') return 'done'
    return state.unconfirmed ? outcomeOf(state.unconfirmed) : 'refused'
  },
})
