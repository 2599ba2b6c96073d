import { testCards } from '../../../../sandbox/areas/card_vault'
import { stateAfter, untilIdle, useSandbox } from '../../../../sandbox/test_helpers'
import { cardInputFor, signInAs } from '../../../../sandbox/test_users'
import { thaiMidnight } from '../../../../sandbox/thai_midnight'
import { billForUpgrade, issueQrCode } from '../../../../sandbox/world/care_billing'
import { care } from '../../../../sandbox/world/care_members'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { userRepository } from '../../../session/user_repository'
import { paymentWarningsOf } from '../home/payment_warning'
import { CreditCardSubmitted as CardSaved, ChangePaymentMethodBloc } from '../subscription/change_payment_method_bloc'
import {
  CarePaymentBloc,
  CarePaymentChecked,
  CarePaymentLoaded,
  type CarePaymentState,
  CreditCardSubmitted,
  PayNowButtonPressed,
  QRCancelButtonPressed,
  RegenerateQRCode,
} from './care_payment_bloc'

const sandbox = useSandbox({ app: 'care' })
const chargeCall = '/api/care/payments/charge'
const charges = () => sandbox.requests(chargeCall).map(({ body }) => body)

const countChecks = () => sandbox.requests('/api/care/payments/checkQrBilling').length

let bloc: CarePaymentBloc
afterEach(() => bloc.close())

const isLoaded = ({ status }: CarePaymentState) => status === 'success' || status === 'failure'
const isPaid = ({ isPaymentMade }: CarePaymentState) => isPaymentMade
const isSettled = ({ submitCreditStatus }: CarePaymentState) => !['initial', 'inProgress'].includes(submitCreditStatus)

async function openBill(careMemberId: number, isUpgradeNow = false) {
  const { data } = await new CareSubscriptionRepository().getSubscription(careMemberId)
  const billing = isUpgradeNow ? data?.upgradeBill : data?.currentBilling
  if (!data?.careMember || !billing) throw new Error('The member has no bill')
  bloc = new CarePaymentBloc({ careMemberId, careMember: data.careMember, billing, isUpgradeNow })
  return billing
}

async function openOwnBill(situation: 'qrDue' | 'cardRefused') {
  await signInAs('care@velmor.example')
  sandbox.changeState({ care: { 'care@velmor.example': situation } })
  return openBill(4001)
}

async function saveCard() {
  const myPlan = new ChangePaymentMethodBloc()
  const submitted = new CardSaved({ card: cardInputFor(testCards.visa) })
  await stateAfter(myPlan, submitted, ({ status }) => status === 'submissionSuccess')
  myPlan.close()
}

describe('QR payment', () => {
  test('shows the code although the server cannot return the record of the member', async () => {
    const billing = await openOwnBill('qrDue')
    sandbox.addFaults({ path: '/api/care/subscriptions/4001', status: 500 })
    const { status, currentBilling } = await stateAfter(bloc, new CarePaymentLoaded(), isLoaded)
    expect([status, currentBilling.qrLink]).toEqual(['success', billing.qrLink])
  })

  test('checks the code until it is paid', async () => {
    const billing = await openOwnBill('qrDue')
    const state = await stateAfter(bloc, new CarePaymentLoaded(), isPaid)
    expect(state.currentBilling).toMatchObject({ billingId: billing.billingId, billingStatus: 'SUCCESS' })
    expect(charges()).toEqual([])
    const checks = countChecks()
    await untilIdle()
    expect(countChecks()).toBe(checks)
    // Once by this test, once when the page opens, and once after the payment.
    expect(sandbox.requests('/api/care/subscriptions/4001')).toHaveLength(3)
  })

  test('switches to the profile of the subscriber', async () => {
    await signInAs('member@velmor.example')
    const { data } = await new CareSubscriptionRepository().register({
      memberId: 1001,
      profileId: 2004,
      firstName: 'มาลี',
      lastName: 'ศรีสุวรรณ',
      email: 'member@velmor.example',
      shippingAddress: {
        address: '1 Soi Ari',
        subDistrict: 'Sam Sen Nai',
        district: 'Phaya Thai',
        province: 'Bangkok',
        zipCode: '10400',
        phone: '0812345678',
      },
      carePackage: 'silver',
      cycle: 1,
      couponCode: null,
      paymentType: 'qrCode',
      totalAmount: 2290,
    })
    const careMemberId = data?.careMember?.id ?? 0
    await openBill(careMemberId)
    await stateAfter(bloc, new CarePaymentLoaded(), isPaid)
    expect(userRepository).toMatchObject({ profileId: 2004, firstName: 'มาลี', kitCode: null, careMemberId })
    expect(sandbox.requests('/api/users/v2/select-profile')).toHaveLength(1)

    await userRepository.update({ profileId: 2002 })
    bloc.add(new CarePaymentLoaded())
    await untilIdle()
    expect(userRepository.profileId).toBe(2002)
  })

  test('requests a missing code once, and again when the user refreshes, even without the subscription', async () => {
    const billing = await openOwnBill('qrDue')
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    const withoutCode = {
      status: 'success',
      data: {
        currentBilling: {
          ...billing,
          paymentType: 'QR',
          qrLink: null,
          createdAt: null,
          startBillingDate: null,
          endBillingDate: null,
        },
      },
    }
    sandbox.addFaults(
      { path: '/api/care/subscriptions/4001', body: withoutCode, times: 1 },
      { path: chargeCall, status: 500, times: 1 },
    )
    expect(await stateAfter(bloc, new CarePaymentLoaded(), isLoaded)).toMatchObject({ status: 'failure' })
    await untilIdle()
    expect(charges()).toHaveLength(1)

    sandbox.addFaults({ path: '/api/care/subscriptions/4001', status: 500 })
    const { status, currentBilling } = await stateAfter(bloc, new RegenerateQRCode(), isLoaded)
    expect(status).toBe('success')
    expect(currentBilling.qrLink).toMatch(/\.svg$/)
    expect(currentBilling.billingId).not.toBe(billing.billingId)
    expect(charges()).toHaveLength(2)
  })

  test('warns about an unpaid upgrade, and replaces its expired code', async () => {
    await openOwnBill('qrDue')
    bloc.close()
    for (const member of care.members) {
      const bill = issueQrCode(member, billForUpgrade(member, { packageName: 'gold', cycle: 3 }, null).bill)
      Object.assign(bill, { createdAt: thaiMidnight(-2) })
    }
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    const { billingId } = await openBill(4001, true)
    const { data } = await new CareSubscriptionRepository().getSubscription(4001)
    expect(paymentWarningsOf(data)).toMatchObject([{ isUpgrade: false }, { isUpgrade: true, bill: { billingId } }])
    const { currentBilling } = await stateAfter(bloc, new CarePaymentLoaded(), isLoaded)
    expect(charges()).toEqual([{ billingId, omiseToken: null, upgrade: true }])
    expect(currentBilling.packageName).toBe('gold')
  })

  test.each([
    ['a refresh', () => new RegenerateQRCode()],
    ['a reload', () => new CarePaymentLoaded()],
  ])('charges nothing during %s if the member has saved a card in the meantime', async (_, event) => {
    await openOwnBill('qrDue')
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    await saveCard()
    const state = await stateAfter(bloc, event(), isLoaded)
    expect(state).toMatchObject({ status: 'success', currentBilling: { paymentType: 'creditCard' } })
    expect(charges()).toEqual([])
  })

  test('does not cancel a subscription that has just been paid', async () => {
    await openOwnBill('qrDue')
    sandbox.changeState({ qrPaidAtCheck: 1 })
    await stateAfter(bloc, new QRCancelButtonPressed(), isPaid)
    expect(sandbox.requests('/api/care/subscriptions/4001/cancel')).toEqual([])
  })

  test.each([
    ['the new code', 'a regular check', () => new CarePaymentChecked()],
    ['the replaced code', 'a regular check', () => new CarePaymentChecked()],
    ['the replaced code', 'a cancellation', () => new QRCancelButtonPressed()],
    ['the replaced code', 'a reload', () => new CarePaymentLoaded()],
  ])('finds the payment of %s during %s', async (paidCode, _, event) => {
    const replaced = await openOwnBill('qrDue')
    sandbox.changeState({ qrPaidAtCheck: 1000 })
    const { currentBilling } = await stateAfter(bloc, new RegenerateQRCode(), isLoaded)
    const { billingId } = paidCode === 'the new code' ? currentBilling : replaced
    sandbox.changeState({ confirmedCareBills: [billingId ?? 0] })
    expect(await stateAfter(bloc, event(), isPaid)).toMatchObject({ currentBilling: { billingId } })
    expect(sandbox.requests('/api/care/subscriptions/4001/cancel')).toEqual([])
  })

  test('cancels an unpaid subscription, even if its code cannot be checked and the response is lost', async () => {
    await openOwnBill('qrDue')
    sandbox.addFaults(
      { path: '/api/care/payments/checkQrBilling', status: 400, body: { message: 'This bill has expired.' } },
      { path: '/api/care/subscriptions/4001/cancel', loseResponse: true, times: 1 },
    )
    const hasEnded = ({ cancelStatus }: CarePaymentState) => /success|failure/.test(cancelStatus)
    for (const _ of ['first', 'second']) {
      expect(await stateAfter(bloc, new QRCancelButtonPressed(), hasEnded)).toMatchObject({ cancelStatus: 'success' })
    }
  })
})

describe('card payment', () => {
  test('does not mistake the price of an upgrade for a pending payment', async () => {
    await openOwnBill('cardRefused')
    await saveCard()
    for (const member of care.members) {
      member.bills.push(billForUpgrade(member, { packageName: 'gold', cycle: 3 }, null).bill)
    }
    expect(await stateAfter(bloc, new PayNowButtonPressed(), isSettled)).toMatchObject({
      submitCreditStatus: 'success',
    })
  })

  const submit = (cardNumber: string) => {
    const hasEnded = ({ omiseStatus }: CarePaymentState) => omiseStatus !== 'inProgress'
    return stateAfter(bloc, new CreditCardSubmitted({ card: cardInputFor(cardNumber) }), hasEnded)
  }

  test('accepts another card after a decline, and saves it for future bills', async () => {
    const billing = await openOwnBill('cardRefused')
    expect(await stateAfter(bloc, new PayNowButtonPressed(), isSettled)).toMatchObject({
      submitCreditStatus: 'failure',
      failure: expect.stringContaining('declined'),
    })
    expect(await submit(testCards.invalidChecksum)).toMatchObject({
      omiseStatus: 'failure',
      creditCardErrorText: 'number is invalid',
    })
    expect(await submit(testCards.visa)).toMatchObject({ lastDigits: '4242' })
    const state = await stateAfter(bloc, new PayNowButtonPressed(), isSettled)
    expect(state).toMatchObject({ submitCreditStatus: 'success', isPaymentMade: true })
    expect(state.currentBilling).toMatchObject({ billingId: billing.billingId, billingStatus: 'SUCCESS' })
    expect(state.careMember.omiseTokenDetail).toEqual({ lastDigits: '4242' })
  })

  test.each(['FAILED', 'EXPIRED'] as const)(
    'treats a bill with the status %s as a refusal, and does not send the card token again',
    async (status) => {
      await openOwnBill('cardRefused')
      await submit(testCards.visa)
      sandbox.changeState({ careCardsDeclinedAs: status })
      for (const _ of ['first', 'second']) {
        expect((await stateAfter(bloc, new PayNowButtonPressed(), isSettled)).submitCreditStatus).toBe('failure')
      }
      expect(charges()).toMatchObject([{ omiseToken: expect.any(String) }, { omiseToken: null }])
    },
  )

  test('asks before it pays a bill whose payment by card is pending, even after a change of the card', async () => {
    await openOwnBill('cardRefused')
    await saveCard()
    sandbox.changeState({ careCardsDelayed: true })
    await new CareSubscriptionRepository().chargeSubscriptionBilling(bloc.state.currentBilling.billingId ?? 0)
    bloc.close()
    await openBill(4001)
    await submit(testCards.mastercard)
    expect((await stateAfter(bloc, new PayNowButtonPressed(), isSettled)).unconfirmed).toMatchObject({ result: null })
    expect(charges()).toHaveLength(1)
    sandbox.changeState({ careCardsDelayed: false })
    await stateAfter(bloc, new PayNowButtonPressed({ isAgreed: true }), isPaid)
    expect(charges()).toHaveLength(2)
  })

  test('pays with another card even if the server does not save it, and needs a new token after a refusal', async () => {
    await openOwnBill('cardRefused')
    sandbox.addFaults({ path: '/api/care/payments/changetoken', drop: true })
    await submit(testCards.visa)
    sandbox.addFaults({ path: chargeCall, status: 422, body: { message: 'Not now' }, times: 1 })
    const refused = await stateAfter(bloc, new PayNowButtonPressed(), isSettled)
    expect(refused).toMatchObject({ submitCreditStatus: 'failure', failure: 'Not now', showCreditCardInput: true })
    await submit(testCards.mastercard)
    await stateAfter(bloc, new PayNowButtonPressed(), isPaid)
  })

  test('charges the bill that replaced the old one after a change of the card, also in the next try', async () => {
    await openOwnBill('cardRefused')
    await submit(testCards.visa)
    const currentBilling = {
      billingId: 777,
      totalAmount: bloc.state.currentBilling.totalAmount,
      billingStatus: 'PENDING',
    }
    sandbox.addFaults(
      { path: '/api/care/subscriptions/4001', body: { status: 'success', data: { currentBilling } } },
      { path: chargeCall, status: 504, times: 1 },
    )
    await stateAfter(bloc, new PayNowButtonPressed(), isSettled)
    await stateAfter(bloc, new PayNowButtonPressed({ isAgreed: true }), isSettled)
    expect(charges()).toMatchObject([{ billingId: 777 }, { billingId: 777 }])
  })

  test.each([
    ['', false],
    [', also after a restart', true],
  ])('shows the receipt instead of a question if an earlier attempt has paid the bill%s', async (_, isRestarted) => {
    await openOwnBill('cardRefused')
    await saveCard()
    sandbox.changeState({ careCardsDelayed: true })
    const { unconfirmed, currentBilling } = await stateAfter(bloc, new PayNowButtonPressed(), isSettled)
    expect(unconfirmed).toMatchObject({ isEarlier: false })
    if (isRestarted) {
      bloc.close()
      await openBill(4001)
    }
    sandbox.changeState({ confirmedCareBills: [currentBilling.billingId ?? 0] })
    await stateAfter(bloc, new PayNowButtonPressed(), isPaid)
    expect(charges()).toHaveLength(1)
  })
})
