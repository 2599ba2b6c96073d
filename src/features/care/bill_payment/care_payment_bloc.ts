import type { CareBillingData } from '../../../api/care/billing'
import type { CareSubscriptionData } from '../../../api/care/subscription'
import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { accepted, load, Refusal, reasonOf } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { countDown, wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { continueAs } from '../continue_as'
import type { CarePaymentPageArguments } from '../route_arguments'

export class CarePaymentLoaded extends EventOf<CarePaymentBloc> {}
/** Has somebody scanned the code and paid? */
export class CarePaymentChecked extends EventOf<CarePaymentBloc> {}
export class RegenerateQRCode extends EventOf<CarePaymentBloc> {}
export class QRCancelButtonPressed extends EventOf<CarePaymentBloc> {}
/** The member wants to pay with another card. */
export class CreditCardCancelButtonPressed extends EventOf<CarePaymentBloc> {}
export class CreditCardSubmitted extends EventOf<CarePaymentBloc, { card: OmiseCardInput }> {}
export class PayNowButtonPressed extends EventOf<CarePaymentBloc> {}

export type CarePaymentState = Pick<CarePaymentPageArguments, 'careMember'> & {
  /** Of the bill and its QR code. */
  readonly status: ApiStatus
  readonly errorMessage: string | null
  readonly currentBilling: CareBillingData
  readonly isPaymentMade: boolean
  /** In place of the saved card. */
  readonly showCreditCardInput: boolean
  /** Of the card that pays. */
  readonly lastDigits: string
  readonly omiseStatus: ApiStatus
  /** Why the payment gateway refuses the card. */
  readonly creditCardErrorText: string | null
  /** `unclear`: no answer came, so that the money may be on its way. */
  readonly submitCreditStatus: ApiStatus | 'unclear'
  /** Why the servers have refused the last payment. */
  readonly refusal: string | null
  readonly cancelStatus: ApiStatus
}

/** So often, and every so many seconds, the servers are asked whether a QR code was paid. */
const CHECKS = 999
const CHECK_EVERY = 5

/** Pays one bill of a Care subscription, by QR code or by card. */
export class CarePaymentBloc extends Bloc<CarePaymentState> {
  private readonly careMemberId: number
  private readonly isUpgrade: boolean
  private readonly profileId = userRepository.profileId
  private cardToken: string | null = null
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
      refusal: '',
      cancelStatus: 'initial',
    })
    this.careMemberId = careMemberId
    this.isUpgrade = isUpgradeNow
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
      const loaded = await this.loadBill()
      const bill = loaded.currentBilling
      if (bill.billingStatus === 'SUCCESS') return this.settled(bill)
      if (bill.paymentType !== 'qrCode') return loaded
      return isCodeGood(bill) ? this.waitForPayment(loaded) : this.renewCode(bill)
    })
  }

  private async onCarePaymentChecked(_: CarePaymentChecked, emit: Emit<CarePaymentState>) {
    // What fails is asked again soon.
    const paid = await this.findPaidByCode(this.state.currentBilling).catch(() => null)
    if (paid) emit(await this.settled(paid))
  }

  private onRegenerateQRCode(_: RegenerateQRCode, emit: Emit<CarePaymentState>) {
    return load(emit, async () => {
      await wait(1000)
      return this.renewCode(this.state.currentBilling)
    })
  }

  private async onQRCancelButtonPressed(_: QRCancelButtonPressed, emit: Emit<CarePaymentState>) {
    emit({ cancelStatus: 'inProgress' })
    try {
      const paid = await this.findPaidByCode(this.state.currentBilling)
      if (paid) return emit({ ...(await this.settled(paid)), cancelStatus: 'initial' })
      accepted(await this.subscriptions.cancelSubscription(this.careMemberId))
      await wait(500)
      emit({ cancelStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ cancelStatus: 'failure' })
    }
  }

  private async onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<CarePaymentState>) {
    emit({ omiseStatus: 'inProgress' })
    try {
      const { id } = await this.omise.createToken(card)
      if (!id) throw new Error('the card has no token')
      this.cardToken = id
      emit({ omiseStatus: 'success', showCreditCardInput: false, lastDigits: card.cardNumber.slice(-4) })
    } catch (error) {
      emit({ omiseStatus: 'failure', creditCardErrorText: reasonOf(error) })
    }
  }

  private async onPayNowButtonPressed(_: PayNowButtonPressed, emit: Emit<CarePaymentState>) {
    const wasUnclear = this.state.submitCreditStatus === 'unclear'
    emit({ submitCreditStatus: 'inProgress' })
    try {
      const paid = (wasUnclear && (await this.findPaid(this.state.currentBilling))) || (await this.payByCard())
      emit({ ...(await this.settled(paid)), submitCreditStatus: 'success' })
    } catch (error) {
      void logError(error)
      emit({ submitCreditStatus: error instanceof NoAnswer ? 'unclear' : 'failure', refusal: reasonOf(error) })
    }
  }

  private async payByCard(): Promise<CareBillingData> {
    const omiseToken = this.cardToken
    const bill = omiseToken ? await this.changeCard(omiseToken) : this.state.currentBilling
    if (bill.billingStatus === 'SUCCESS') return bill
    try {
      const charge = accepted(await this.subscriptions.chargeSubscriptionBilling(idOf(bill), { omiseToken }))
      if (charge?.successBilling) return charge.successBilling
      throw new Error('no money has arrived')
    } catch (error) {
      // The answer is lost, but perhaps not the money. Some phones send such a call again by themselves, and are refused.
      const paid = await this.findPaid(bill).catch((silence) => {
        throw error instanceof Refusal ? error : silence
      })
      if (paid) return paid
      throw error
    }
  }

  /** The new card pays from now on. Answers the bill that it has to pay first. */
  private async changeCard(omiseToken: string): Promise<CareBillingData> {
    let subscription: CareSubscriptionData | null
    try {
      const { isSuccess } = await this.subscriptions.updateCreditCard(this.careMemberId, omiseToken)
      // A token pays once; after that, the card is on file.
      if (isSuccess) this.cardToken = null
      await wait(300)
      subscription = accepted(await this.subscriptions.getSubscription(this.careMemberId))
    } catch (error) {
      void logError(error)
      return this.state.currentBilling
    }
    const bill = this.billOf(subscription)
    if (!bill) throw new Error('there is nothing to pay any more')
    return bill
  }

  private async loadBill(): Promise<Pick<CarePaymentState, 'careMember' | 'currentBilling'>> {
    const subscription = accepted(await this.subscriptions.getSubscription(this.careMemberId))
    const { careMember, currentBilling } = this.state
    return {
      careMember: subscription?.careMember ?? careMember,
      currentBilling: this.billOf(subscription) ?? currentBilling,
    }
  }

  private billOf(subscription: CareSubscriptionData | null): CareBillingData | null | undefined {
    return this.isUpgrade ? subscription?.upgradeBill : subscription?.currentBilling
  }

  /** The bill as it was paid, by whatever means; null when it is still open. */
  private async findPaid({ billingId }: CareBillingData): Promise<CareBillingData | null> {
    const reply = await this.subscriptions.getSubscription(this.careMemberId).catch(() => null)
    if (!reply?.isSuccess) throw new NoAnswer('nobody knows whether the bill is paid')
    const { currentBilling, successBilling, upgradeBill } = reply.data ?? {}
    const bill = [currentBilling, successBilling, upgradeBill].find((other) => other?.billingId === billingId)
    return bill?.billingStatus === 'SUCCESS' ? bill : null
  }

  private async findPaidByCode(bill: CareBillingData): Promise<CareBillingData | null> {
    const { isSuccess, data } = await this.subscriptions.checkQrBilling(idOf(bill))
    return isSuccess && data?.billingStatus === 'SUCCESS' ? data : null
  }

  /** Unless somebody has paid with the old code, a new one takes its place. */
  private async renewCode(bill: CareBillingData): Promise<Partial<CarePaymentState>> {
    const paid = await this.findPaidByCode(bill)
    if (paid) return this.settled(paid)
    accepted(await this.subscriptions.chargeSubscriptionBilling(idOf(bill), { upgrade: this.isUpgrade }))
    return this.waitForPayment(await this.loadBill())
  }

  private waitForPayment<Loaded>(loaded: Loaded): Loaded {
    this.stopChecking()
    if (!this.isClosed) this.stopChecking = countDown(CHECKS, () => this.add(new CarePaymentChecked()), CHECK_EVERY)
    return loaded
  }

  /** The app goes on with whoever the bill was for. */
  private async settled(currentBilling: CareBillingData): Promise<Partial<CarePaymentState>> {
    this.stopChecking()
    const { careMember } = await this.loadBill().catch(() => this.state)
    if (!this.isClosed && userRepository.profileId === this.profileId) await continueAs(careMember)
    return { careMember, currentBilling, isPaymentMade: true }
  }
}

class NoAnswer extends Error {}

const DAY = 24 * 60 * 60 * 1000

export function isCodeGood({ qrLink, billingStatus, createdAt }: CareBillingData): boolean {
  const isOld = createdAt !== null && 'moment' in createdAt && Date.now() - createdAt.moment >= DAY
  return qrLink !== null && billingStatus !== 'EXPIRED' && !isOld
}

function idOf({ billingId }: CareBillingData): number {
  if (billingId === null) throw new Error('the bill has no number')
  return billingId
}
