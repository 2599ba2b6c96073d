import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, shippingAddress, signInAs } from '../../../../sandbox/test_users'
import { CareRepository } from '../../../api/care/care_repository'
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
const profilesCall = '/api/care/members/profiles'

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
async function open() {
  await signInAs('member@velmor.example')
  const { data: profiles } = await new CareRepository().getCareMemberProfiles()
  const mali = profiles.find(({ profileId }) => profileId === 2004)
  if (!mali) throw new Error('The profile of Mali is missing')
  const plan = { carePackage: 'silver', cycle: 3, price: 6180, subscriptionPeriod: null, detail: null } as const
  bloc = new SubscriptionPaymentBloc(mali, plan)
}

const enter = (cardNumber: string) => {
  const card = cardInputFor(cardNumber)
  bloc.add(new CreditCardChanged({ card }))
  return stateAfter(bloc, new CreditCardSubmitted({ card }), isCardChecked)
}
const pay = (submitted = order) => stateAfter(bloc, new PaymentSubmitted(submitted), isSettled)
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
    const declined = { kind: 'refused', code: 'PAYMENT_FAILED', reason: expect.stringContaining('declined') }
    expect(await pay()).toMatchObject({ submitStatus: 'failure', cardStatus: 'initial', failure: declined })
    expect(userRepository.profileId).toBe(2001)

    await enter(testCards.visa)
    const { submitStatus, bought } = await pay()
    expect([submitStatus, bought?.outcome, bought?.result.bill.totalAmount]).toEqual(['success', 'done', 6180])
    expect(userRepository).toMatchObject({ profileId: 2004, firstName: 'มาลี', carePackage: 'silver' })
  })

  test.each(['FAILED', 'EXPIRED'] as const)('treats a bill with the status %s as a refusal', async (status) => {
    await open()
    await enter(testCards.visa)
    sandbox.changeState({ careCardsDeclinedAs: status })
    expect(await pay()).toMatchObject({ submitStatus: 'failure', failure: { kind: 'refused' }, bought: null })
    expect(userRepository.profileId).toBe(2001)
  })

  test('asks for the card again if its token was already used', async () => {
    await open()
    await enter(testCards.visa)
    const refusal = { status: 'error', message: 'Token was already used.', code: 'X' }
    sandbox.addFaults({ path: registerCall, body: refusal, times: 1 })
    expect(await pay()).toMatchObject({ cardStatus: 'initial', failure: { kind: 'cardUsed' } })
  })

  test('charges nothing if the app cannot check for an earlier purchase', async () => {
    await open()
    await enter(testCards.visa)
    sandbox.addFaults({ path: profilesCall, drop: true, times: 1 })
    expect(await pay()).toMatchObject({ failure: { kind: 'unanswered' }, cardStatus: 'success' })
    expect(orders()).toBe(0)
  })
})

describe('payment by QR code', () => {
  test('creates a new QR code only if the order has changed', async () => {
    await open()
    chooseQrCode()
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    const billOf = async (submitted: typeof order) => (await pay(submitted)).bought?.result.bill.billingId
    const first = await billOf(order)
    expect(await billOf(order)).toBe(first)
    expect(orders()).toBe(1)
    expect(await billOf({ ...order, shippingAddress: { ...shippingAddress, phone: '0800000000' } })).not.toBe(first)
    expect(orders()).toBe(2)
  })

  test('charges a card only if the customer confirms, because the QR code may already be paid', async () => {
    await open()
    chooseQrCode()
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    const { bought } = await pay()
    bloc.add(new CarePaymentMethodChanged({ method: 'creditCard' }))
    await enter(testCards.visa)
    const { billingId } = bought?.result.bill ?? {}
    expect((await pay()).bought).toMatchObject({ outcome: 'pending', result: { bill: { billingId } } })
    expect(orders()).toBe(1)
    expect((await stateAfter(bloc, new PaidAgain(), isSettled)).bought).toMatchObject({ outcome: 'done' })
    expect(orders()).toBe(2)
  })

  test('skips the QR code if the total is zero', async () => {
    await open()
    chooseQrCode()
    const free = { ...order, totalAmount: 0, couponCode: 'FREECARE' }
    expect((await pay(free)).bought).toMatchObject({ outcome: 'done', result: { bill: { totalAmount: 0 } } })
  })
})
