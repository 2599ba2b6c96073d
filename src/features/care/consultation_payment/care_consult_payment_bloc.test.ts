import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, signInAs } from '../../../../sandbox/test_users'
import {
  CareConsultPaymentBloc,
  CareConsultPaymentLoaded,
  type CareConsultPaymentState,
  CreditCardSubmitted,
} from './care_consult_payment_bloc'

const sandbox = useSandbox({ app: 'care' })
const chargeCall = '/api/care/pre-consult/charge'
const charges = () => sandbox.requests(chargeCall).length

const isLoaded = ({ status }: CareConsultPaymentState) => status === 'success' || status === 'failure'
const isSettled = ({ submitStatus }: CareConsultPaymentState) =>
  submitStatus !== 'initial' && submitStatus !== 'inProgress'

async function open(packageKey = 'PRE_CONSULT') {
  await signInAs('nokit@velmor.example')
  const bloc = new CareConsultPaymentBloc()
  const loaded = await stateAfter(bloc, new CareConsultPaymentLoaded({ packageKey }), isLoaded)
  const pay = (cardNumber = testCards.visa) =>
    stateAfter(bloc, new CreditCardSubmitted({ card: cardInputFor(cardNumber) }), isSettled)
  return { bloc, loaded, pay }
}

test('reports why a card is declined, and accepts another one', async () => {
  const { pay } = await open()
  expect(await pay(testCards.invalidChecksum)).toMatchObject({
    submitStatus: 'failure',
    errorMessage: 'number is invalid',
  })
  expect(charges()).toBe(0)
  const declined = { submitStatus: 'failure', errorMessage: expect.stringContaining('declined') }
  expect(await pay(testCards.declined)).toMatchObject(declined)
  sandbox.addFaults({ path: chargeCall, body: { status: 'success', data: { status: 'FAILED' } }, times: 1 })
  expect(await pay()).toMatchObject({ submitStatus: 'failure' })
  expect(await pay()).toMatchObject({
    submitStatus: 'success',
    errorMessage: '',
    consultPackageChargeData: { total: 150_000 },
    isQuizDone: false,
  })
})

test.each([
  ['a pending payment', []],
  ['a pending payment whose response was lost', [{ path: chargeCall, loseResponse: true, status: 504, times: 1 }]],
])('pays again after %s only if the member confirms', async (_, faults) => {
  sandbox.changeState({ careCardsDelayed: true })
  sandbox.addFaults(...faults)
  const { pay } = await open()
  expect(await pay()).toMatchObject({ submitStatus: 'pending', earlierPaymentAt: expect.any(Number) })
  expect(await pay()).toMatchObject({ submitStatus: 'pending' })
  expect(charges()).toBe(1)
  const { bloc, loaded } = await open()
  expect(loaded.isPaid).toBe(false)
  const payAgain = new CreditCardSubmitted({ card: cardInputFor(testCards.visa), isAnother: true })
  expect(await stateAfter(bloc, payAgain, isSettled)).toMatchObject({ submitStatus: 'pending' })
  expect(charges()).toBe(2)
  sandbox.changeState({ paidConsultations: [2005] })
  expect((await open()).loaded).toMatchObject({ isPaid: true, earlierPaymentAt: expect.any(Number) })
})

test('succeeds even if the quiz status cannot be loaded', async () => {
  const { pay } = await open()
  sandbox.addFaults({ path: '/api/users/account', status: 500 })
  expect(await pay()).toMatchObject({ submitStatus: 'success', isQuizDone: null })
})

test('fails for an unknown package, and detects an existing payment', async () => {
  expect((await open('GONE')).loaded.status).toBe('failure')
  sandbox.changeState({ paidConsultations: [2005] })
  expect((await open()).loaded).toMatchObject({ status: 'success', isPaid: true })
})
