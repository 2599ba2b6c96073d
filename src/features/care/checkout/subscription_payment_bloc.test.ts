import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, useSandbox } from '../../../../sandbox/for_tests'
import { cardWith, shippingAddress, signInAs } from '../../../../sandbox/visitors'
import { CareRepository } from '../../../api/care/care_repository'
import type { CareMemberProfile } from '../../../api/care/registration'
import { userRepository } from '../../../session/user_repository'
import {
  CarePaymentMethodChanged,
  CreditCardChanged,
  CreditCardSubmitted,
  PaymentSubmitted,
  SubscriptionPaymentBloc,
  type SubscriptionPaymentState,
} from './subscription_payment_bloc'

const sandbox = useSandbox({ app: 'care' })
const registerCall = '/api/care/subscriptions/register'
const orders = () => sandbox.requests(registerCall).length
const profilesCall = '/api/care/members/profiles'

const shown: ConstructorParameters<typeof PaymentSubmitted>[0] = {
  shippingAddress,
  totalAmount: 6180,
  couponCode: null,
}

let mali: CareMemberProfile
let bloc: SubscriptionPaymentBloc
afterEach(() => bloc.close())

const isRead = ({ cardStatus }: SubscriptionPaymentState) => cardStatus === 'success' || cardStatus === 'failure'
const isAnswered = ({ submitStatus }: SubscriptionPaymentState) =>
  submitStatus === 'success' || submitStatus === 'failure'

/** Napat buys three months of Silver for his mother. */
async function open() {
  await signInAs('member@velmor.example')
  const { data: profiles } = await new CareRepository().getCareMemberProfiles()
  const found = profiles.find(({ profileId }) => profileId === 2004)
  if (!found) throw new Error('she is not there')
  mali = found
  choose()
}
function choose() {
  const plan = { carePackage: 'silver', cycle: 3, price: 6180, subscriptionPeriod: null, detail: null } as const
  bloc = new SubscriptionPaymentBloc(mali, plan)
}

const enter = (cardNumber: string) => {
  const card = cardWith(cardNumber)
  bloc.add(new CreditCardChanged({ card }))
  return stateAfter(bloc, new CreditCardSubmitted({ card }), isRead)
}
const pay = (order = shown) => stateAfter(bloc, new PaymentSubmitted(order), isAnswered)
const chooseQrCode = () => bloc.add(new CarePaymentMethodChanged({ method: 'qrCode' }))

describe('a card', () => {
  test('that is refused gives way to another one, and the app goes on with whoever was paid for', async () => {
    await open()
    expect(await enter(testCards.refusedByVault)).toMatchObject({
      cardStatus: 'failure',
      creditCardErrorText: 'number is invalid',
      creditCard: { cardNumber: testCards.refusedByVault, securityCode: '' },
    })
    expect(await enter(testCards.refusedAtCharge)).toMatchObject({ cardStatus: 'success', creditCard: null })
    const declined = { kind: 'refused', code: 'PAYMENT_FAILED', reason: expect.stringContaining('declined') }
    expect(await pay()).toMatchObject({ submitStatus: 'failure', cardStatus: 'initial', failure: declined })
    expect(userRepository.profileId).toBe(2001)

    await enter(testCards.visa)
    const { submitStatus, bought } = await pay()
    expect([submitStatus, bought?.outcome, bought?.result.bill.totalAmount]).toEqual(['success', 'done', 6180])
    expect(userRepository).toMatchObject({ profileId: 2004, firstName: 'มาลี', carePackage: 'silver' })
  })

  test('that is spent has to be entered again', async () => {
    await open()
    await enter(testCards.visa)
    const spent = { status: 'error', message: 'Token was already used.', code: 'X' }
    sandbox.faults({ path: registerCall, body: spent, times: 1 })
    expect(await pay()).toMatchObject({ cardStatus: 'initial', failure: { kind: 'cardUsed' } })
  })

  test('pays nothing while the servers can’t be asked', async () => {
    await open()
    await enter(testCards.visa)
    sandbox.faults({ path: profilesCall, drop: true, times: 1 })
    expect(await pay()).toMatchObject({ failure: { kind: 'unanswered' }, cardStatus: 'success' })
    expect(orders()).toBe(0)
  })
})

describe('a QR code', () => {
  test('is the same one as long as nothing has changed', async () => {
    await open()
    chooseQrCode()
    sandbox.state({ qrPaidAtCheck: 1000 })
    const billOf = async (order: typeof shown) => (await pay(order)).bought?.result.bill.billingId
    const first = await billOf(shown)
    expect(await billOf(shown)).toBe(first)
    expect(orders()).toBe(1)
    expect(await billOf({ ...shown, shippingAddress: { ...shippingAddress, phone: '0800000000' } })).not.toBe(first)
    expect(orders()).toBe(2)
  })

  test('is not needed where nothing is to be paid', async () => {
    await open()
    chooseQrCode()
    const free = { ...shown, totalAmount: 0, couponCode: 'FREECARE' }
    expect((await pay(free)).bought).toMatchObject({ outcome: 'done', result: { bill: { totalAmount: 0 } } })
  })
})
