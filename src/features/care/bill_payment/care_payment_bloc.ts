import { type CareBillingData, isQrCodeValid } from '../../../api/care/billing'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, loadQuickly, Refusal, withStatusField } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import {
  profilePurse,
  rememberSeen,
  type ServerRecord,
  type SingleRequest,
  Unconfirmed,
} from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { countDown, wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { attempt, logError } from '../../../telemetry/error_log'
import { type CarePurchase, type CareSent, carePayment, recordOf } from '../care_payment'
import type { CarePaymentPageArguments } from '../route_arguments'
import { cancelSubscription } from '../subscription/cancel_subscription'
import { switchToSubscriber } from '../switch_to_subscriber'

export class CarePaymentLoaded extends EventOf<CarePaymentBloc> {}
/** Checks whether the QR code has been paid. */
export class CarePaymentChecked extends EventOf<CarePaymentBloc> {}
export class RegenerateQRCode extends EventOf<CarePaymentBloc> {}
export class QRCancelButtonPressed extends EventOf<CarePaymentBloc> {}
/** The member wants to pay with another card. */
export class CreditCardCancelButtonPressed extends EventOf<CarePaymentBloc> {}
export class CreditCardSubmitted extends EventOf<CarePaymentBloc, { card: OmiseCardInput }> {}
/** `isAgreed` is true if the member wants to pay, even if an earlier payment also succeeds. */
export class PayNowButtonPressed extends EventOf<CarePaymentBloc, { isAgreed?: boolean }> {}

export type CarePaymentState = Pick<CarePaymentPageArguments, 'careMember'> & {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly currentBilling: CareBillingData
  readonly isPaymentMade: boolean
  readonly showCreditCardInput: boolean
  readonly lastDigits: string
  readonly omiseStatus: ApiStatus
  readonly creditCardErrorText: string | null
  readonly submitCreditStatus: ApiStatus
  /** Set if the member must decide whether to pay again. */
  readonly unconfirmed: Unconfirmed<CarePurchase> | null
  readonly cancelStatus: ApiStatus
  readonly failure: FailureReason
}

const MAX_QR_CHECKS = 999
const SECONDS_BETWEEN_QR_CHECKS = 5

/** Pays one bill of a Care subscription, by QR code or by card. */
export class CarePaymentBloc extends Bloc<CarePaymentState> {
  private readonly careMemberId: number
  private readonly subscriberId: number | null
  private readonly isUpgrade: boolean
  private readonly profileId = userRepository.profileId
  private readonly payment: SingleRequest<CareSent, CarePurchase>
  private cardToken: string | null = null
  /** The bill that has replaced `currentBilling` after a change of the card. */
  private replacement: CareBillingData | null = null
  /** IDs of the bills on this page. Each new QR code creates another bill, but the member can still pay the old ones. */
  private readonly billIds: Set<number | null>
  private isPaid = false
  private stopChecking = () => {}

  constructor(
    { careMemberId, careMember, billing, isUpgradeNow }: CarePaymentPageArguments,
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly omise = new OmiseRepository(),
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      careMember,
      currentBilling: billing,
      isPaymentMade: false,
      showCreditCardInput: false,
      lastDigits: careMember.omiseTokenDetail?.lastDigits ?? '',
      omiseStatus: 'initial',
      creditCardErrorText: '',
      submitCreditStatus: 'initial',
      unconfirmed: null,
      cancelStatus: 'initial',
      failure: '',
    })
    this.careMemberId = careMemberId
    this.isUpgrade = isUpgradeNow
    this.billIds = new Set([billing.billingId])
    this.subscriberId = careMember.memberProfile?.profileId ?? careMember.profileId
    this.payment = carePayment(this.subscriberId, this)
    this.onClose(() => this.stopChecking())
    this.on(CarePaymentLoaded, this.onCarePaymentLoaded, 'restartable')
    this.on(CarePaymentChecked, (_, emit) => this.checkCodes(emit), 'droppable')
    this.on(RegenerateQRCode, this.onRegenerateQRCode, 'droppable')
    this.on(QRCancelButtonPressed, this.onQRCancelButtonPressed, 'droppable')
    this.on(CreditCardCancelButtonPressed, (_, emit) => emit({ showCreditCardInput: true }))
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
    this.on(PayNowButtonPressed, this.onPayNowButtonPressed, 'droppable')
  }

  private onCarePaymentLoaded(_: CarePaymentLoaded, emit: Emit<CarePaymentState>) {
    return load(emit, async () => {
      const reply = await attempt(() => this.subscriptions.getSubscription(this.careMemberId))
      return this.showBill(reply?.data, isQrCodeValid)
    })
  }

  private onRegenerateQRCode(_: RegenerateQRCode, emit: Emit<CarePaymentState>) {
    return load(emit, async () => {
      await wait(1000)
      // If the member has saved a card in the meantime, the request for a new code would charge the card.
      const reply = await loadQuickly(() => this.subscriptions.getSubscription(this.careMemberId))
      return this.showBill(reply?.data, () => false)
    })
  }

  private async showBill(
    subscription: CareSubscriptionData | null | undefined,
    canKeepCode: (bill: CareBillingData) => boolean,
  ): Promise<Partial<CarePaymentState>> {
    const paid = subscription?.successBilling
    if (paid && this.billIds.has(paid.billingId)) return this.completePayment(paid)
    const careMember = subscription?.careMember ?? this.state.careMember
    const bill = this.openBillOf(subscription)
    if (bill.billingStatus === 'SUCCESS') return this.completePayment(bill)
    this.billIds.add(bill.billingId)
    if (bill.paymentType !== 'qrCode') return { careMember, currentBilling: bill }
    this.startChecking()
    if (canKeepCode(bill)) return { careMember, currentBilling: bill }
    const reply = await this.subscriptions.chargeSubscriptionBilling(idOf(bill), { upgrade: this.isUpgrade })
    const currentBilling = accepted(reply)?.chargeData ?? bill
    this.billIds.add(currentBilling.billingId)
    await rememberSeen(profilePurse('care', this.subscriberId), [recordOf(currentBilling, careMember)])
    return { careMember, currentBilling }
  }

  /** The server may have replaced the bill, for example because of a new QR code. */
  private openBillOf(subscription: CareSubscriptionData | null | undefined): CareBillingData {
    const bill = this.isUpgrade ? subscription?.upgradeBill : subscription?.currentBilling
    const isOpen = bill?.billingStatus !== 'SUCCESS' && bill?.billingStatus !== 'EXPIRED'
    return bill && (isOpen || this.billIds.has(bill.billingId)) ? bill : this.state.currentBilling
  }

  private startChecking(): void {
    this.stopChecking()
    if (this.isClosed || this.isPaid) return
    const check = () => this.add(new CarePaymentChecked())
    this.stopChecking = countDown(MAX_QR_CHECKS, check, SECONDS_BETWEEN_QR_CHECKS)
  }

  /** Sends a separate request for each code, because the server may refuse to check an expired one. */
  private async checkCodes(emit: Emit<CarePaymentState>): Promise<void> {
    const check = async (billingId: number | null) => {
      const { data } = await this.subscriptions.checkQrBilling(idOf({ billingId }))
      if (data?.billingStatus === 'SUCCESS' && !this.isPaid) emit(await this.completePayment(data))
    }
    await Promise.all([...this.billIds].map((billingId) => check(billingId).catch(() => {})))
  }

  private onQRCancelButtonPressed(_: QRCancelButtonPressed, emit: Emit<CarePaymentState>) {
    return load<CarePaymentState>(withStatusField('cancelStatus', emit, 'failure'), async () => {
      // The member may have just paid. The server only notices this during a check.
      await loadQuickly(() => this.checkCodes(emit))
      if (this.isPaid) return { cancelStatus: 'initial' }
      await cancelSubscription(this.subscriptions, this.careMemberId)
      await this.payment.forget({ isFree: true })
      await wait(500)
      return {}
    })
  }

  private onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<CarePaymentState>) {
    return load(withStatusField('omiseStatus', emit, 'creditCardErrorText'), async () => {
      this.cardToken = (await this.omise.createToken(card)).id
      return { showCreditCardInput: false, lastDigits: card.cardNumber.slice(-4) }
    })
  }

  private onPayNowButtonPressed({ isAgreed = false }: PayNowButtonPressed, emit: Emit<CarePaymentState>) {
    const pay = async () => this.completePayment(await this.payByCard(isAgreed))
    return load<CarePaymentState>(withStatusField('submitCreditStatus', emit, 'failure'), pay, (error) => {
      const unconfirmed = error instanceof Unconfirmed ? error : null
      const refusal = unconfirmed?.reason ?? error
      if (this.cardToken === null || !(refusal instanceof Refusal)) return { unconfirmed }
      // The token of a card that the server has not saved works only once.
      this.cardToken = null
      return { unconfirmed: null, failure: refusal.message, showCreditCardInput: true }
    })
  }

  private async payByCard(isAgreed: boolean): Promise<CareBillingData> {
    const { paymentType, billingStatus } = this.state.currentBilling
    // The server charges the card for most bills by itself, and this payment may still succeed.
    const isPending = paymentType === 'creditCard' && billingStatus === 'PENDING'
    if (isPending && !isAgreed) {
      const reply = await loadQuickly(() => this.subscriptions.getSubscription(this.careMemberId))
      const paid = reply?.data?.successBilling
      if (paid && this.billIds.has(paid.billingId)) return paid
      throw new Unconfirmed(Date.now(), false)
    }
    const omiseToken = this.cardToken
    if (omiseToken) this.replacement = await this.changeCard(omiseToken)
    const bill = this.replacement ?? this.state.currentBilling
    const billingId = idOf(bill)
    const sent = { kind: 'bill', careMemberId: this.careMemberId, billingId } as const
    try {
      const { result } = await this.payment.run(sent, () => this.charge(billingId, omiseToken), { isAgreed })
      return result.bill ?? bill
    } catch (error) {
      const paid = error instanceof Unconfirmed && error.result?.bill
      if (paid && paid.billingId === billingId) return paid
      throw error
    }
  }

  /** Saves the card for future bills. Returns the bill to pay now, because the server may have replaced it. */
  private async changeCard(omiseToken: string): Promise<CareBillingData> {
    const bill = this.state.currentBilling
    try {
      const { isSuccess } = await this.subscriptions.updateCreditCard(this.careMemberId, omiseToken)
      // If the member tries again, the server charges the saved card.
      if (isSuccess) this.cardToken = null
      await wait(300)
      const replacement = this.openBillOf(accepted(await this.subscriptions.getSubscription(this.careMemberId)))
      // The member has only agreed to this price.
      return replacement.totalAmount === bill.totalAmount ? replacement : bill
    } catch (error) {
      void logError(error)
      return bill
    }
  }

  private async charge(billingId: number, omiseToken: string | null): Promise<ServerRecord<CarePurchase>> {
    const reply = await this.subscriptions.chargeSubscriptionBilling(billingId, { omiseToken })
    const { successBilling = null, chargeData = null } = accepted(reply) ?? {}
    const charged = successBilling ?? chargeData
    if (!charged) throw new Error('The response does not say whether the bill is paid')
    const outcome = successBilling ? 'done' : undefined
    return { ...recordOf(charged, this.state.careMember, outcome), isUpToCustomer: false, message: reply.message }
  }

  /** Switches the app to the profile whose bill was paid. */
  private async completePayment(currentBilling: CareBillingData): Promise<Partial<CarePaymentState>> {
    this.isPaid = true
    this.stopChecking()
    const reply = await loadQuickly(() => this.subscriptions.getSubscription(this.careMemberId))
    const careMember = reply?.data?.careMember ?? this.state.careMember
    if (!this.isClosed) await this.payment.forget({ isFree: true })
    if (!this.isClosed && userRepository.profileId === this.profileId) await switchToSubscriber(careMember)
    return { careMember, currentBilling, isPaymentMade: true }
  }
}

function idOf({ billingId }: Pick<CareBillingData, 'billingId'>): number {
  if (billingId === null) throw new Error('The bill has no ID')
  return billingId
}
