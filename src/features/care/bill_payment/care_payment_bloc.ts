import { type CareBillingData, isDeclined, isQrCodeValid } from '../../../api/care/billing'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { chargeBill, isCardPaymentPending } from '../../../api/care/uncharged_bills'
import { accepted, type FailureReason, load, Refusal, withStatusField } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { type Outcome, type ServerRecord, type Settled, SingleRequest } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { deepEqual } from '../../../core/deep_equal'
import { countDown, wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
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
/** `isAnother` is true if the member confirms a second payment while the first one is pending. */
export class PayNowButtonPressed extends EventOf<CarePaymentBloc, { isAnother?: boolean }> {}

export type CarePaymentState = Pick<CarePaymentPageArguments, 'careMember'> & {
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly currentBilling: CareBillingData
  readonly isPaymentMade: boolean
  /** Start time of a pending payment, or of an earlier successful payment, in milliseconds. */
  readonly earlierPaymentAt: number | null
  readonly showCreditCardInput: boolean
  readonly lastDigits: string
  readonly omiseStatus: ApiStatus
  readonly creditCardErrorText: string | null
  /** `pending`: the payment may still succeed. */
  readonly submitCreditStatus: ApiStatus | 'pending'
  readonly cancelStatus: ApiStatus
  readonly failure: FailureReason
}

const MAX_QR_CHECKS = 999
const SECONDS_BETWEEN_QR_CHECKS = 5

/** Pays one bill of a Care subscription, by QR code or by card. */
export class CarePaymentBloc extends Bloc<CarePaymentState> {
  private readonly careMemberId: number
  private readonly isUpgrade: boolean
  private readonly profileId = userRepository.profileId
  private readonly payment: SingleRequest<CareBillingData>
  private cardToken: string | null = null
  /** True if the member has already agreed to pay again. Only applies to the next payment. */
  private isAnother: boolean
  private subscription: CareSubscriptionData | null = null
  /** Bills with old QR codes. The customer can still pay with these codes. */
  private replacedBills: readonly CareBillingData[] = []
  private checkedBills: readonly CareBillingData[] = []
  private stopChecking = () => {}

  constructor(
    { careMemberId, careMember, billing, isUpgradeNow, isAnother = false }: CarePaymentPageArguments,
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly omise = new OmiseRepository(),
  ) {
    super({
      status: 'initial',
      errorMessage: '',
      careMember,
      currentBilling: billing,
      isPaymentMade: false,
      earlierPaymentAt: null,
      showCreditCardInput: false,
      lastDigits: careMember.omiseTokenDetail?.lastDigits ?? '',
      omiseStatus: 'initial',
      creditCardErrorText: '',
      submitCreditStatus: 'initial',
      cancelStatus: 'initial',
      failure: '',
    })
    this.careMemberId = careMemberId
    this.isUpgrade = isUpgradeNow
    this.isAnother = isAnother
    this.payment = new SingleRequest(`bill ${billing.billingId}`, () => this.findPayments(), { isUnique: true })
    this.onClose(() => this.stopChecking())
    this.on(CarePaymentLoaded, this.onCarePaymentLoaded, 'restartable')
    this.on(CarePaymentChecked, this.onCarePaymentChecked, 'droppable')
    this.on(RegenerateQRCode, this.onRegenerateQRCode, 'droppable')
    this.on(QRCancelButtonPressed, this.onQRCancelButtonPressed, 'droppable')
    this.on(CreditCardCancelButtonPressed, (_, emit) => emit({ showCreditCardInput: true }))
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
    this.on(PayNowButtonPressed, this.onPayNowButtonPressed, 'droppable')
  }

  private onCarePaymentLoaded(_: CarePaymentLoaded, emit: Emit<CarePaymentState>) {
    return load(emit, async () => {
      const paid = await this.findPaid()
      if (paid) return paid
      const { currentBilling } = this.loaded
      if (currentBilling.paymentType !== 'qrCode') return this.loaded
      return isQrCodeValid(currentBilling) ? this.waitForPayment() : this.renewCode(currentBilling)
    })
  }

  private async onCarePaymentChecked(_: CarePaymentChecked, emit: Emit<CarePaymentState>) {
    // Ignore errors, because the app checks the payment again after a few seconds.
    const paid = await this.checkCode(this.state.currentBilling).catch(() => null)
    if (paid) emit(paid)
  }

  private onRegenerateQRCode(_: RegenerateQRCode, emit: Emit<CarePaymentState>) {
    return load(emit, async () => {
      await wait(1000)
      return this.renewCode(this.state.currentBilling)
    })
  }

  private onQRCancelButtonPressed(_: QRCancelButtonPressed, emit: Emit<CarePaymentState>) {
    return load(withStatusField('cancelStatus', emit, 'failure'), async () => {
      const paid = await this.checkCode(this.state.currentBilling)
      if (paid) return { ...paid, cancelStatus: 'initial' }
      await cancelSubscription(this.subscriptions, this.careMemberId)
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

  private onPayNowButtonPressed({ isAnother = this.isAnother }: PayNowButtonPressed, emit: Emit<CarePaymentState>) {
    this.isAnother = false
    const pay = async (): Promise<Partial<CarePaymentState>> => {
      const payment = await this.payment.run(() => this.payByCard(), isAnother)
      if (payment.outcome !== 'pending') return this.completePayment(payment)
      return { submitCreditStatus: 'pending', earlierPaymentAt: payment.startedAt }
    }
    return load<CarePaymentState>(withStatusField('submitCreditStatus', emit, 'failure'), pay, () => ({
      submitCreditStatus: this.payment.isUnclear ? 'pending' : 'failure',
      earlierPaymentAt: this.payment.startedAt,
    }))
  }

  private async payByCard(): Promise<ServerRecord<CareBillingData>> {
    const omiseToken = this.cardToken
    const bill = omiseToken ? await this.changeCard(omiseToken) : this.state.currentBilling
    const charge = await chargeBill(idOf(bill), async () =>
      accepted(await this.subscriptions.chargeSubscriptionBilling(idOf(bill), { omiseToken })),
    )
    const result = charge?.successBilling ?? charge?.chargeData
    if (!result) throw new Error('The response does not say whether the bill is paid')
    if (isDeclined(result)) throw new Refusal()
    return { outcome: charge?.successBilling ? 'done' : 'pending', result }
  }

  /** Saves the card for future bills. Returns the bill to pay now. */
  private async changeCard(omiseToken: string): Promise<CareBillingData> {
    try {
      const { isSuccess } = await this.subscriptions.updateCreditCard(this.careMemberId, omiseToken)
      // The server has saved the card. A retry uses the saved card, because a token works only once.
      if (isSuccess) this.cardToken = null
      await wait(300)
      await this.loadSubscription()
    } catch (error) {
      void logError(error)
      return this.state.currentBilling
    }
    if (!this.openBill) throw new Refusal()
    return this.openBill
  }

  private async loadSubscription(): Promise<CareSubscriptionData> {
    const subscription = accepted(await this.subscriptions.getSubscription(this.careMemberId))
    if (!subscription) throw new Error('The response does not say whether the bill is paid')
    this.subscription = subscription
    return subscription
  }

  private get openBill(): CareBillingData | null {
    return (this.isUpgrade ? this.subscription?.upgradeBill : this.subscription?.currentBilling) ?? null
  }

  private get loaded(): Pick<CarePaymentState, 'careMember' | 'currentBilling'> {
    return {
      careMember: this.subscription?.careMember ?? this.state.careMember,
      currentBilling: this.openBill ?? this.state.currentBilling,
    }
  }

  /** Resolves to null if the bill has not been paid yet. */
  private async findPaid(): Promise<Partial<CarePaymentState> | null> {
    const payment = await this.payment.findEarlier()
    return payment?.outcome === 'done' ? this.completePayment(payment) : null
  }

  private async checkCode(bill: CareBillingData): Promise<Partial<CarePaymentState> | null> {
    const checks = [...this.replacedBills, bill].map((unpaid) => this.subscriptions.checkQrBilling(idOf(unpaid)))
    this.checkedBills = (await Promise.all(checks)).flatMap(({ data }) => data ?? [])
    return this.findPaid()
  }

  private async findPayments(): Promise<ServerRecord<CareBillingData>[]> {
    const bill = this.state.currentBilling
    const { currentBilling, successBilling, upgradeBill } = await this.loadSubscription()
    const relatedBills = [currentBilling, successBilling, this.isUpgrade ? upgradeBill : null]
      .filter((other) => other != null)
      .filter((other) => other.billingId === bill.billingId || this.isForSameMonths(other, bill))
    return [...this.checkedBills, ...relatedBills].flatMap((result) => {
      const outcome = outcomeOf(result)
      return outcome ? [{ outcome, result }] : []
    })
  }

  /** True if both bills are for the same months. The customer then has to pay only one of them. */
  private isForSameMonths(a: CareBillingData, b: CareBillingData): boolean {
    const isSameStart = a.startBillingDate !== null && deepEqual(a.startBillingDate, b.startBillingDate)
    // The bill for an upgrade can start on the same day as the bill for the old package, so also compare the packages.
    if (this.isUpgrade) return isSameStart && a.packageName === b.packageName
    return isSameStart
  }

  private async renewCode(bill: CareBillingData): Promise<Partial<CarePaymentState>> {
    const paid = await this.checkCode(bill)
    if (paid) return paid
    // The member may have saved a card in the meantime. This request would then charge the card.
    if (this.loaded.currentBilling.paymentType !== 'qrCode') return this.loaded
    accepted(await this.subscriptions.chargeSubscriptionBilling(idOf(bill), { upgrade: this.isUpgrade }))
    this.replacedBills = [...this.replacedBills, bill]
    await this.loadSubscription()
    return this.waitForPayment()
  }

  private waitForPayment(): Partial<CarePaymentState> {
    this.stopChecking()
    if (!this.isClosed) {
      const check = () => this.add(new CarePaymentChecked())
      this.stopChecking = countDown(MAX_QR_CHECKS, check, SECONDS_BETWEEN_QR_CHECKS)
    }
    return this.loaded
  }

  /** Switches the app to the profile whose bill was paid. */
  private async completePayment({
    result: currentBilling,
    isEarlier,
    startedAt,
  }: Settled<CareBillingData>): Promise<Partial<CarePaymentState>> {
    this.stopChecking()
    if (!isEarlier) await this.loadSubscription().catch(logError)
    const { careMember } = this.loaded
    if (!this.isClosed && userRepository.profileId === this.profileId) await switchToSubscriber(careMember)
    return { careMember, currentBilling, isPaymentMade: true, earlierPaymentAt: isEarlier ? startedAt : null }
  }
}

function outcomeOf(bill: CareBillingData): Outcome | null {
  if (bill.billingStatus === 'SUCCESS') return 'done'
  return isCardPaymentPending(bill) ? 'pending' : null
}

function idOf({ billingId }: CareBillingData): number {
  if (billingId === null) throw new Error('The bill has no ID')
  return billingId
}
