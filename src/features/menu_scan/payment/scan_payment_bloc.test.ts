import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { signInAs } from '../../../../sandbox/test_users'
import { velmorScanPackage } from '../../../api/menu_scan/scan_package'
import { VelmorScanRepository } from '../../../api/menu_scan/velmor_scan_repository'
import { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { readBody } from '../../../api/reply'
import {
  BoughtAgain,
  GetDefaultCreditCardEvent,
  ScanPaymentBloc,
  type ScanPaymentState,
  VelmorScanBuyPackageSubmitEvent,
} from './scan_payment_bloc'

const sandbox = useSandbox()
const buyCall = '/api/velmor-subscription/package/subscribe'
const historyCall = '/api/ai/food-suggest/payment/history'
const payments = () => sandbox.requests(buyCall).map(({ body }) => body)
const scansLeft = async () => (await new VelmorScanRepository().getCreditBalance()).data?.balance

const isSettled = ({ paymentStatus }: ScanPaymentState) => paymentStatus !== 'inProgress'

const scanPackage = readBody(velmorScanPackage)({ id: 61, key: 'scan-10', price: 99 })
let bloc: ScanPaymentBloc
beforeEach(async () => {
  await signInAs('member@velmor.example')
  bloc = new ScanPaymentBloc(scanPackage)
})
afterEach(() => bloc.close())

const paySaved = () => stateAfter(bloc, new VelmorScanBuyPackageSubmitEvent(), isSettled)
function payWith(cardNumber: string, shouldSaveCreditCard = true) {
  const expiry = { expirationMonth: '11', expirationYear: '47' }
  const holder = { firstName: 'Napat', lastName: '' }
  const card = new OmiseCardInput({ cardNumber, cardType: null, ...expiry, securityCode: '987', ...holder })
  return stateAfter(bloc, new VelmorScanBuyPackageSubmitEvent({ card, shouldSaveCreditCard }), isSettled)
}
const savedCard = async () =>
  (await stateAfter(bloc, new GetDefaultCreditCardEvent(), ({ defaultCardStatus }) => defaultCardStatus === 'success'))
    .defaultCreditCard?.lastDigits

const paymentInfo = { email: 'member@velmor.example', firstName: 'Napat', lastName: 'Srisuwan' }

test('pays with the saved card, and sends no card data', async () => {
  expect(await savedCard()).toBe(123)
  expect(await paySaved()).toMatchObject({
    paymentStatus: 'success',
    paymentOrder: { orderHash: expect.any(String), amount: 99, lastDigits: '0123' },
  })
  expect(payments()).toEqual([
    {
      packageKey: 'scan-10',
      paymentMethod: 'CREDIT_CARD',
      paymentDetail: { cardToken: null, useDefaultCard: true, shouldSaveCreditCard: true, paymentInfo },
    },
  ])
  expect(sandbox.requests('/vault')).toEqual([])
  expect(await scansLeft()).toBe(22)
})

test('reports why a card is declined, and saves an accepted card only on request', async () => {
  expect(await payWith(testCards.invalidChecksum)).toMatchObject({
    paymentStatus: 'failure',
    errorText: 'number is invalid',
  })
  expect(payments()).toEqual([])
  expect(await payWith(testCards.declined)).toMatchObject({
    paymentStatus: 'failure',
    errorText: 'Your bank declined the payment. Please try another card.',
  })
  expect(await payWith(testCards.mastercard, false)).toMatchObject({ paymentStatus: 'success' })
  expect(await savedCard()).toBe(123)
  expect(await payWith(testCards.mastercard)).toMatchObject({ paymentStatus: 'success' })
  expect(await savedCard()).toBe(4444)
  expect(payments().at(-1)).toMatchObject({
    paymentDetail: { cardToken: expect.stringMatching(/^tokn_/), useDefaultCard: null },
  })
})

test('during a pending payment, buys again only if the user confirms, and uses the last card', async () => {
  sandbox.changeState({ scanPaymentStatus: 'PENDING' })
  await payWith(testCards.mastercard)
  expect(await payWith(testCards.visa)).toMatchObject({
    paymentStatus: 'unclear',
    earlierPayment: { outcome: 'pending', isEarlier: true, result: { lastDigits: '4444' } },
  })
  const buyAgain = () => stateAfter(bloc, new BoughtAgain(), isSettled)
  expect(await buyAgain()).toMatchObject({ earlierPayment: { isEarlier: false, result: { lastDigits: '4242' } } })
  expect(payments()).toHaveLength(2)
  sandbox.changeState({ scanPaymentStatus: 'SUCCESSFUL' })
  expect(await buyAgain()).toMatchObject({ earlierPayment: { outcome: 'done', isEarlier: true } })
  expect(payments()).toHaveLength(2)
})

test('does not pay if the earlier payments cannot be loaded', async () => {
  sandbox.addFaults({ path: historyCall, drop: true })
  expect(await paySaved()).toMatchObject({ paymentStatus: 'failure', errorText: null })
  expect(payments()).toEqual([])
})
