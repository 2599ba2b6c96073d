import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, signInAs } from '../../../../sandbox/test_users'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { ChangePaymentMethodBloc, CreditCardSubmitted } from './change_payment_method_bloc'

const sandbox = useSandbox({ app: 'care' })
const changeCall = '/api/care/payments/changetoken'

function submit(bloc: ChangePaymentMethodBloc, cardNumber: string) {
  const card = cardInputFor(cardNumber)
  return stateAfter(bloc, new CreditCardSubmitted({ card }), ({ status }) => /Success|Failure/.test(status))
}

test('replaces the saved card unless the new one is refused', async () => {
  await signInAs('care@velmor.example')
  const bloc = new ChangePaymentMethodBloc()
  expect(await submit(bloc, testCards.invalidChecksum)).toMatchObject({
    status: 'submissionFailure',
    errorMessage: expect.stringContaining('number is invalid'),
  })
  // The payment gateway accepts the card, but returns no token.
  sandbox.addFaults({ path: '/vault/tokens', body: { card: {} }, times: 1 })
  expect(await submit(bloc, testCards.mastercard)).toMatchObject({ status: 'submissionFailure', errorMessage: '' })
  expect(sandbox.requests(changeCall)).toEqual([])

  sandbox.addFaults({ path: changeCall, body: { status: 'error', message: 'Card expired' }, times: 1 })
  expect(await submit(bloc, testCards.mastercard)).toMatchObject({ errorMessage: 'Card expired' })
  expect(await submit(bloc, testCards.mastercard)).toMatchObject({ status: 'submissionSuccess' })
  const { data } = await new CareSubscriptionRepository().getSubscription(4001)
  expect(data?.careMember).toMatchObject({ paymentType: 'creditCard', omiseTokenDetail: { lastDigits: '4444' } })
})

test('replaces the card even if the subscription cannot be loaded', async () => {
  await signInAs('care@velmor.example')
  sandbox.addFaults({ path: '/api/care/subscriptions', status: 500 })
  expect(await submit(new ChangePaymentMethodBloc(), testCards.mastercard)).toMatchObject({
    status: 'submissionSuccess',
  })
})

test('reports a lost request as failed, even if the saved card has the same last digits as the new card', async () => {
  await signInAs('care@velmor.example')
  const bloc = new ChangePaymentMethodBloc()
  expect(await submit(bloc, testCards.mastercard)).toMatchObject({ status: 'submissionSuccess' })
  sandbox.addFaults({ path: changeCall, drop: true, times: 1 })
  expect(await submit(bloc, testCards.mastercard)).toMatchObject({ status: 'submissionFailure', errorMessage: null })
})
