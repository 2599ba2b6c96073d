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

const buyAgain = (isAgreed = false) => stateAfter(bloc, new BoughtAgain({ isAgreed }), isSettled)

test('asks before it buys another package while a payment is pending, and then uses the new card', async () => {
  sandbox.changeState({ scanPaymentStatus: 'PENDING' })
  expect((await payWith(testCards.mastercard)).unconfirmed).toMatchObject({ isEarlier: false })
  bloc.close()
  bloc = new ScanPaymentBloc(readBody(velmorScanPackage)({ id: 62, key: 'scan-30', price: 249 }))
  expect((await payWith(testCards.visa)).unconfirmed).toMatchObject({ isEarlier: true, result: null })
  expect(payments()).toHaveLength(1)
  sandbox.changeState({ scanPaymentStatus: 'SUCCESSFUL' })
  expect((await buyAgain()).unconfirmed?.result).toMatchObject({ packageKey: 'scan-10', lastDigits: '4444' })
  expect(await buyAgain()).toMatchObject({ paymentOrder: { packageKey: 'scan-30', lastDigits: '4242' } })
  expect(payments()).toHaveLength(2)
})

test('asks before it pays a higher price, unless the price cannot be loaded', async () => {
  bloc.close()
  bloc = new ScanPaymentBloc({ ...scanPackage, price: 59 })
  expect(await paySaved()).toMatchObject({ paymentStatus: 'changed', formerPrice: 59, price: 99 })
  expect(payments()).toEqual([])
  expect(await buyAgain()).toMatchObject({ paymentStatus: 'success' })
  sandbox.addFaults({ path: '/api/ai/food-suggest/packages', status: 500 })
  expect(await paySaved()).toMatchObject({ paymentStatus: 'success' })
})
