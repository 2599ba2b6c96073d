import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { type CarePackage, paymentTypes } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import {
  CarePaymentMethodChanged,
  CreditCardChanged,
  CreditCardSubmitted,
  PaidAgain,
  PaymentSubmitted,
  SubscriptionPaymentBloc,
  type SubscriptionPaymentState,
} from './subscription_payment_bloc'

const sandbox = useSandbox({ app: 'care' })
const registerCall = '/api/care/subscriptions/register'
const orders = () => sandbox.requests(registerCall).length

const order: ConstructorParameters<typeof PaymentSubmitted>[0] = {
  shippingAddress,
  totalAmount: 6180,
  couponCode: null,
}

let bloc: SubscriptionPaymentBloc
afterEach(() => bloc.close())

const isCardChecked = ({ cardStatus }: SubscriptionPaymentState) => cardStatus === 'success' || cardStatus === 'failure'
const isSettled = ({ submitStatus }: SubscriptionPaymentState) =>
  submitStatus === 'success' || submitStatus === 'failure'

/** Napat (profile 2001) buys three months of Silver for his mother Mali (profile 2004). */
async function open({
  email = 'member@velmor.example',
  subscriberId = 2004,
  carePackage = 'silver' as CarePackage,
  former = {} as Partial<CareMemberProfile>,
} = {}) {
  await signInAs(email)
  const { data: profiles } = await new CareRepository().getCareMemberProfiles()
  const subscriber = profiles.find(({ profileId }) => profileId === subscriberId)
  if (!subscriber) throw new Error('The profile is missing')
  const plan = { carePackage, cycle: 3, price: 6180, subscriptionPeriod: null, detail: null }
  bloc = new SubscriptionPaymentBloc({ ...subscriber, ...former }, plan)
}

const enter = (cardNumber: string) => {
  const card = cardInputFor(cardNumber)
  bloc.add(new CreditCardChanged({ card }))
  return stateAfter(bloc, new CreditCardSubmitted({ card }), isCardChecked)
}
const pay = (submitted = order) => stateAfter(bloc, new PaymentSubmitted(submitted), isSettled)
const payAgain = () => stateAfter(bloc, new PaidAgain(), isSettled)
const chooseQrCode = () => bloc.add(new CarePaymentMethodChanged({ method: 'qrCode' }))

describe('payment by card', () => {
  test('accepts another card after a refusal, and then switches to the profile that gets the package', async () => {
    await open()
    expect(await enter(testCards.invalidChecksum)).toMatchObject({
      cardStatus: 'failure',
      creditCardErrorText: 'number is invalid',
      creditCard: { cardNumber: testCards.invalidChecksum, securityCode: '' },
    })
    expect(await enter(testCards.declined)).toMatchObject({ cardStatus: 'success', creditCard: null })
    const declined = { errorCode: 'PAYMENT_FAILED', errorMessage: expect.stringContaining('declined') }
    expect(await pay()).toMatchObject({ submitStatus: 'failure', cardStatus: 'initial', ...declined })
    expect(userRepository.profileId).toBe(2001)

    await enter(testCards.visa)
    const { submitStatus, bought } = await pay()
    expect([submitStatus, bought?.outcome, bought?.result.bill?.totalAmount]).toEqual(['success', 'done', 6180])
    expect(sandbox.requests(registerCall).at(-1)?.body).toMatchObject({
      profileInfo: { profileId: 2004, firstName: 'มาลี', lastName: 'ศรีสุวรรณ' },
    })
    expect(userRepository).toMatchObject({ profileId: 2004, firstName: 'มาลี', carePackage: 'silver' })
  })

  test.each(['FAILED', 'EXPIRED'] as const)(
    'treats a bill with the status %s as a refusal, and does not send the card token again',
    async (status) => {
      await open()
      await enter(testCards.visa)
      sandbox.changeState({ careCardsDeclinedAs: status })
      expect(await pay()).toMatchObject({ submitStatus: 'failure', errorCode: '', unconfirmed: null, bought: null })
      expect(userRepository.profileId).toBe(2001)
      bloc.add(new PaymentSubmitted(order))
      await untilIdle()
      expect(orders()).toBe(1)
    },
  )

  test('asks for the card again if its token was already used, and then whether to pay again', async () => {
    await open()
    await enter(testCards.visa)
    const refusal = { status: 'error', message: 'Token was already used.', code: 'X' }
    sandbox.addFaults({ path: registerCall, body: refusal, times: 1 })
    expect(await pay()).toMatchObject({ cardStatus: 'initial', errorMessage: refusal.message, unconfirmed: null })
    await enter(testCards.visa)
    expect(await pay()).toMatchObject({ unconfirmed: { isEarlier: true } })
    expect(await payAgain()).toMatchObject({ submitStatus: 'success' })
  })

  test('asks before it charges for another package while a payment for the same person is pending', async () => {
    await open()
    sandbox.changeState({ careCardsDelayed: true })
    await enter(testCards.visa)
    expect(await pay()).toMatchObject({ unconfirmed: { isEarlier: false } })
    bloc.close()
    await open({ carePackage: 'gold' })
    await enter(testCards.visa)
    expect(await pay({ ...order, totalAmount: 10_770 })).toMatchObject({
      unconfirmed: { isEarlier: true, result: null },
    })
    expect(orders()).toBe(1)
    expect(await payAgain()).toMatchObject({ unconfirmed: { isEarlier: false } })
    expect(orders()).toBe(2)
  })

  test.each([8, null])(
    'believes a receipt with the ID %s although the current bill is another one',
    async (billingId) => {
      await open()
      await enter(testCards.visa)
      const currentBilling = { billingId: 9, billingStatus: 'PENDING' }
      const body = { status: 'success', data: { successBilling: { billingId }, currentBilling } }
      sandbox.addFaults({ path: registerCall, body })
      const { bought } = await pay()
      expect(bought).toMatchObject({ outcome: 'done', result: { bill: { billingId } } })
    },
  )
})

test.each([
  ['creditCard', '2026-12-31', { billingId: 8, endBillingDate: '2026-12-31T16:59:59.000Z' }, 'unclear'],
  ['creditCard', '2026-12-31', { billingId: 8, endBillingDate: '2026-12-31T17:00:00.000Z' }, 'done'],
  ['creditCard', '2026-12-31', { billingId: 8 }, 'unclear'],
  ['creditCard', null, { billingId: 8, endBillingDate: '2026-12-31T17:00:00.000Z' }, 'unclear'],
  ['creditCard', null, { billingId: 9, endBillingDate: '2026-12-31T17:00:00.000Z' }, 'done'],
  ['qrCode', '2026-12-31', { billingId: 8, totalAmount: 0 }, 'pending'],
] as const)(
  'pays by %s after a plan that ended on %s: if the paid bill is %j, the payment is %s',
  async (method, day, successBilling, outcome) => {
    await open({ former: { careMemberId: 4009, billingEndDate: day && { day } } })
    await enter(testCards.visa)
    bloc.add(new CarePaymentMethodChanged({ method }))
    const currentBilling = { billingId: 9, billingStatus: 'PENDING', paymentType: paymentTypes[method] }
    sandbox.addFaults({ path: registerCall, body: { status: 'success', data: { successBilling, currentBilling } } })
    const { bought, unconfirmed } = await pay()
    expect(unconfirmed ? 'unclear' : bought?.outcome).toBe(outcome)
  },
)

describe('payment by QR code', () => {
  beforeEach(async () => {
    await open()
    chooseQrCode()
    sandbox.changeState({ qrPaidAtCheck: 1000 })
  })

  test('creates a QR code for each order, and asks once before it charges a card', async () => {
    expect([(await pay()).bought?.outcome, (await pay()).bought?.outcome]).toEqual(['pending', 'pending'])
    bloc.add(new CarePaymentMethodChanged({ method: 'creditCard' }))
    await enter(testCards.visa)
    expect(await pay()).toMatchObject({ unconfirmed: { isEarlier: true, result: null } })
    expect(orders()).toBe(2)
    expect((await payAgain()).bought).toMatchObject({ outcome: 'done' })
  })

  test('reports a paid QR code before it charges a card', async () => {
    const { bought } = await pay()
    bloc.add(new CarePaymentMethodChanged({ method: 'creditCard' }))
    await enter(testCards.visa)
    sandbox.changeState({ qrPaidAtCheck: 1 })
    const { billingId } = bought?.result.bill ?? {}
    expect((await pay()).unconfirmed?.result).toMatchObject({ bill: { billingId, billingStatus: 'SUCCESS' } })
    expect(orders()).toBe(1)
  })

  test('creates no QR code while a card payment is pending, unless the customer agrees', async () => {
    bloc.add(new CarePaymentMethodChanged({ method: 'creditCard' }))
    await enter(testCards.visa)
    sandbox.changeState({ careCardsDelayed: true })
    await pay()
    chooseQrCode()
    expect(await pay()).toMatchObject({ unconfirmed: { isEarlier: true } })
    expect(orders()).toBe(1)
    expect((await payAgain()).bought).toMatchObject({ outcome: 'pending' })
  })

  test('skips the QR code if the total is zero', async () => {
    const free = { ...order, totalAmount: 0, couponCode: 'FREECARE' }
    expect((await pay(free)).bought).toMatchObject({ outcome: 'done', result: { bill: { totalAmount: 0 } } })
  })
})
