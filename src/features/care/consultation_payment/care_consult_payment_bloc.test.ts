import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { cardWith, signInAs } from '../../../../sandbox/visitors'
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
const isAnswered = ({ submitStatus }: CareConsultPaymentState) =>
  submitStatus !== 'initial' && submitStatus !== 'inProgress'

async function open(packageKey = 'PRE_CONSULT') {
  await signInAs('nokit@velmor.example')
  const bloc = new CareConsultPaymentBloc()
  const loaded = await stateAfter(bloc, new CareConsultPaymentLoaded({ packageKey }), isLoaded)
  const pay = (cardNumber = testCards.visa) =>
    stateAfter(bloc, new CreditCardSubmitted({ card: cardWith(cardNumber) }), isAnswered)
  return { bloc, loaded, pay }
}

test('a refused card says why, and the next one pays', async () => {
  const { pay } = await open()
  expect(await pay(testCards.refusedByVault)).toMatchObject({
    submitStatus: 'failure',
    errorMessage: 'number is invalid',
  })
  expect(charges()).toBe(0)
  const declined = { submitStatus: 'failure', errorMessage: expect.stringContaining('declined') }
  expect(await pay(testCards.refusedAtCharge)).toMatchObject(declined)
  expect(await pay()).toMatchObject({
    submitStatus: 'success',
    errorMessage: '',
    consultPackageChargeData: { total: 150_000 },
    isQuizDone: false,
  })
})

test('a payment that the bank has not confirmed is made again only if the member insists', async () => {
  sandbox.state({ careCardsDelayed: true })
  const { pay } = await open()
  expect(await pay()).toMatchObject({ submitStatus: 'pending', earlierPaymentAt: null })
  const { bloc, loaded } = await open()
  expect(loaded.isPaid).toBe(false)
  const payAgain = new CreditCardSubmitted({ card: cardWith(testCards.visa), isAnother: true })
  expect(await stateAfter(bloc, payAgain, isAnswered)).toMatchObject({ submitStatus: 'pending' })
  expect(charges()).toBe(2)
  sandbox.state({ paidConsultations: [2005] })
  expect((await open()).loaded).toMatchObject({ isPaid: true, earlierPaymentAt: expect.any(Number) })
})

test('what the account says of the quiz does not undo the payment', async () => {
  const { pay } = await open()
  sandbox.faults({ path: '/api/users/account', status: 500 })
  expect(await pay()).toMatchObject({ submitStatus: 'success', isQuizDone: null })
})

test('nobody is asked to pay for what is paid, or not on offer', async () => {
  expect((await open('GONE')).loaded.status).toBe('failure')
  sandbox.state({ paidConsultations: [2005] })
  expect((await open()).loaded).toMatchObject({ status: 'success', isPaid: true })
})
