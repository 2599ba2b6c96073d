import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, signInAs } from '../../../../sandbox/test_users'
import {
  CareConsultPaymentBloc,
  CareConsultPaymentLoaded,
  type CareConsultPaymentState,
  CreditCardSubmitted,
  PaidAgain,
} from './care_consult_payment_bloc'

const sandbox = useSandbox({ app: 'care' })
const chargeCall = '/api/care/pre-consult/charge'
const charges = () => sandbox.requests(chargeCall).length

const isLoaded = ({ status }: CareConsultPaymentState) => status === 'success' || status === 'failure'
const isSettled = ({ submitStatus }: CareConsultPaymentState) =>
  submitStatus !== 'initial' && submitStatus !== 'inProgress'

async function open(packageKey = 'PRE_CONSULT') {
  await signInAs('nokit@velmor.example')
  const bloc = new CareConsultPaymentBloc(packageKey)
  const loaded = await stateAfter(bloc, new CareConsultPaymentLoaded(), isLoaded)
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
  sandbox.addFaults({ path: chargeCall, body: { status: 'success', data: { status: 'failed' } }, times: 1 })
  expect(await pay()).toMatchObject({ submitStatus: 'failure' })
  expect(await pay()).toMatchObject({
    submitStatus: 'success',
    errorMessage: '',
    consultPackageChargeData: { total: 150_000 },
    isQuizDone: false,
  })
})

test('pays again only if the member confirms, while the first payment is unconfirmed', async () => {
  sandbox.changeState({ careCardsDelayed: true })
  const { pay } = await open()
  expect((await pay()).unconfirmed).toMatchObject({ isEarlier: false })
  const { bloc, pay: payOnNewPage } = await open()
  expect((await payOnNewPage()).unconfirmed).toMatchObject({ isEarlier: true, result: null })
  expect(charges()).toBe(1)
  const payAgain = () => stateAfter(bloc, new PaidAgain({ isAgreed: true }), isSettled)
  expect((await payAgain()).unconfirmed).toMatchObject({ isEarlier: false })
  expect(charges()).toBe(2)
  // This response has no `status` next to `data`.
  sandbox.addFaults({ path: '/api/care/pre-consult/2005/payment-status', body: { data: { status: true } } })
  expect((await payOnNewPage()).unconfirmed).toMatchObject({ isEarlier: true, result: {} })
})

test('asks before it pays a higher price', async () => {
  const { bloc, pay } = await open()
  const offer = { ...bloc.state.consultPackage, price: 180_000 }
  sandbox.addFaults({ path: '/api/care/pre-consult/packages', body: { status: 'success', data: [offer] } })
  expect(await pay()).toMatchObject({
    submitStatus: 'changed',
    formerPrice: 150_000,
    consultPackage: { price: 180_000 },
  })
  expect(charges()).toBe(0)
  expect(await stateAfter(bloc, new PaidAgain(), isSettled)).toMatchObject({ submitStatus: 'success' })
})

test('succeeds even if the quiz status cannot be loaded', async () => {
  const { pay } = await open()
  sandbox.addFaults({ path: '/api/users/account', status: 500 })
  expect(await pay()).toMatchObject({ submitStatus: 'success', isQuizDone: null })
})

test('fails for an unknown package, but not if the payment status cannot be read', async () => {
  sandbox.addFaults({ path: '/api/care/pre-consult/2005/payment-status', status: 500 })
  expect((await open('GONE')).loaded.status).toBe('failure')
  const { loaded, pay } = await open()
  expect(loaded.status).toBe('success')
  expect(await pay()).toMatchObject({ submitStatus: 'success' })
})
