import type { CareBillingData } from '../../../api/care/billing'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, Refusal, withStatusField } from '../../../api/load_and_send'
import { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import { type ServerRecord, Unconfirmed } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { daysBetween } from '../../../core/server_date'
import { wait } from '../../../core/wait'
import type { PaymentType } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { type CarePurchase, carePayment, recordOf } from '../care_payment'
import { switchToSubscriber } from '../switch_to_subscriber'
import type { CarePlan } from './subscription_steps'

export class CarePaymentMethodChanged extends EventOf<SubscriptionPaymentBloc, { method: PaymentType }> {}
export class CreditCardChanged extends EventOf<SubscriptionPaymentBloc, { card: OmiseCardInput }> {}
export class CreditCardSubmitted extends EventOf<SubscriptionPaymentBloc, { card: OmiseCardInput }> {}
/** Removes the entered card, so that the customer can enter another one. */
export class CreditCardCancelled extends EventOf<SubscriptionPaymentBloc> {}
export class PaymentSubmitted extends EventOf<SubscriptionPaymentBloc, OrderInput> {}
/** Sends the last order again, although the customer may already have paid. */
export class PaidAgain extends EventOf<SubscriptionPaymentBloc> {}

interface OrderInput {
  readonly shippingAddress: CareShippingAddress
  readonly totalAmount: number
  readonly couponCode: string | null
}

export type SubscriptionPaymentState = {
  readonly paymentMethod: PaymentType
  /** Current input of the card form, without the security code. */
  readonly creditCard: OmiseCardInput | null
  /** Status of the request for a card token. */
  readonly cardStatus: ApiStatus
  readonly creditCardErrorText: FailureReason
  readonly submitStatus: ApiStatus
  readonly errorMessage: FailureReason
  /** The server's code if it has refused the payment. Otherwise null. */
  readonly errorCode: string | null
  /** Set if the customer must decide whether to pay again. */
  readonly unconfirmed: Unconfirmed<CarePurchase> | null
  /** Either paid, or with a QR code for the payment. */
  readonly bought: ServerRecord<CarePurchase> | null
}

export class SubscriptionPaymentBloc extends Bloc<SubscriptionPaymentState> {
  private cardToken: string | null = null
  private lastOrder: OrderInput | null = null

  constructor(
    private readonly profile: CareMemberProfile,
    private readonly plan: CarePlan,
    private readonly omise = new OmiseRepository(),
    private readonly subscriptions = new CareSubscriptionRepository(),
  ) {
    super({
      paymentMethod: 'creditCard',
      creditCard: null,
      cardStatus: 'initial',
      creditCardErrorText: '',
      submitStatus: 'initial',
      errorMessage: '',
      errorCode: null,
      unconfirmed: null,
      bought: null,
    })
    this.on(CarePaymentMethodChanged, ({ method }, emit) => emit({ paymentMethod: method }))
    this.on(CreditCardChanged, this.onCreditCardChanged)
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
    this.on(CreditCardCancelled, (_, emit) => this.forgetCard(emit))
    this.on(PaymentSubmitted, (input, emit) => this.pay(input, emit), 'droppable')
    this.on(PaidAgain, (_, emit) => (this.lastOrder ? this.pay(this.lastOrder, emit, true) : undefined), 'droppable')
  }

  private onCreditCardChanged({ card }: CreditCardChanged, emit: Emit<SubscriptionPaymentState>) {
    emit({ creditCard: new OmiseCardInput({ ...card, securityCode: '' }) })
  }

  private onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<SubscriptionPaymentState>) {
    return load(
      withStatusField('cardStatus', emit, 'creditCardErrorText'),
      async () => {
        this.cardToken = (await this.omise.createToken(card)).id
        return { creditCard: null }
      },
      () => {
        void logError('Credit card is invalid')
        return {}
      },
    )
  }

  private forgetCard(emit: Emit<SubscriptionPaymentState>): void {
    this.cardToken = null
    emit({ cardStatus: 'initial' })
  }

  private pay(input: OrderInput, emit: Emit<SubscriptionPaymentState>, isAgreed = false) {
    const isFree = this.state.paymentMethod === 'qrCode'
    if (!isFree && !this.cardToken) return
    this.lastOrder = input
    const { profileId, careMemberId } = this.profile
    const payment = carePayment(profileId, this)
    const buy = async () => {
      await wait(500)
      const order = this.orderOf(input)
      const register = () => this.register(order)
      const bought = await payment.run({ kind: 'subscription', careMemberId }, register, { isAgreed, isFree })
      const { careMember } = bought.result
      if (careMember && !this.isClosed) await switchToSubscriber(careMember)
      return { bought }
    }
    return load<SubscriptionPaymentState>(withStatusField('submitStatus', emit), buy, (error) => {
      const unconfirmed = error instanceof Unconfirmed ? error : null
      // If the token was already used, the first payment may still succeed. But the next one needs another token.
      const refusal = [error, unconfirmed?.reason].find((reason) => reason instanceof Refusal)
      if (!refusal) return { unconfirmed, errorCode: null }
      void logError(`Subscription failed. ${refusal.code} (code: 11)`)
      if (!isFree) this.forgetCard(emit)
      return { unconfirmed: null, errorMessage: refusal.message, errorCode: refusal.code }
    })
  }

  private async register(order: NewCareSubscription): Promise<ServerRecord<CarePurchase>> {
    const {
      careMember = null,
      successBilling,
      currentBilling,
    } = accepted(await this.subscriptions.register(order)) ?? {}
    const isCard = order.paymentType === 'creditCard'
    if (!careMember) void logError('Something went wrong. (code: -13) | careMember is null')
    const isNothingDue = order.totalAmount === 0 && successBilling?.totalAmount === 0
    if (successBilling && (isCard ? this.isNew(successBilling, currentBilling) : isNothingDue)) {
      return recordOf(successBilling, careMember, 'done')
    }
    if (currentBilling && !isCard) return recordOf(currentBilling, careMember, 'pending')
    throw new Error('Something went wrong. (code: -12) | successBilling is null')
  }

  /** Until the new bill is paid, the server may return the last bill of an earlier plan as `successBilling`. */
  private isNew({ billingId, endBillingDate }: CareBillingData, currentBilling?: CareBillingData | null): boolean {
    const { careMemberId, billingEndDate } = this.profile
    if (endBillingDate && billingEndDate) return daysBetween(billingEndDate, endBillingDate) > 0
    return careMemberId === null || billingId === currentBilling?.billingId
  }

  private orderOf({ shippingAddress, totalAmount, couponCode }: OrderInput): NewCareSubscription {
    const { profileId, firstName, lastName, email } = this.profile
    const { memberId } = userRepository
    if (memberId === null || profileId === null) throw new Error('Something went wrong. (code: -11)')
    const { paymentMethod: paymentType } = this.state
    const { carePackage, cycle } = this.plan
    const person = { memberId, profileId, firstName: firstName ?? '', lastName: lastName ?? '', email: email ?? '' }
    const cardToken = paymentType === 'creditCard' ? this.cardToken : null
    return { ...person, shippingAddress, carePackage, cycle, couponCode, paymentType, cardToken, totalAmount }
  }
}
