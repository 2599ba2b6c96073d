import { isDeclined } from '../../../api/care/billing'
import type { CareMemberProfile } from '../../../api/care/registration'
import type { CareShippingAddress } from '../../../api/care/shipping'
import { paidBillOf } from '../../../api/care/subscription'
import { CareSubscriptionRepository, type NewCareSubscription } from '../../../api/care/subscription_repository'
import { accepted, type FailureReason, load, Refusal, reasonOf, withStatusField } from '../../../api/load_and_send'
import { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { isTokenUsed, OmiseRepository } from '../../../api/payments/omise_repository'
import type { ApiStatus } from '../../../api/reply'
import type { ServerRecord, Settled, SingleRequest } from '../../../api/single_request'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import type { PaymentType } from '../../../session/care_package'
import { userRepository } from '../../../session/user_repository'
import { logError } from '../../../telemetry/error_log'
import { switchToSubscriber } from '../switch_to_subscriber'
import { type BoughtSubscription, NothingPaid, subscriptionRequest } from './subscription_request'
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
  readonly failure: PaymentFailure | null
  readonly bought: Settled<BoughtSubscription> | null
}

export interface PaymentFailure {
  /**
   * - `refused`: the server or the bank has refused the payment.
   * - `cardUsed`: the card token was already used. A token works only once.
   * - `nothingPaid`: the response contains no bill.
   * - `unanswered`: the check for an earlier purchase got no response, so the app has not sent the payment.
   * - `unclear`: an earlier payment may still succeed.
   */
  readonly kind: 'refused' | 'cardUsed' | 'nothingPaid' | 'unanswered' | 'unclear'
  readonly code: string
  readonly reason: FailureReason
  /** Start time of the unclear payment, in milliseconds. */
  readonly startedAt: number | null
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
      failure: null,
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
    return load(withStatusField('cardStatus', emit, 'creditCardErrorText'), async () => {
      this.cardToken = (await this.omise.createToken(card)).id
      return { creditCard: null }
    })
  }

  private forgetCard(emit: Emit<SubscriptionPaymentState>): void {
    this.cardToken = null
    emit({ cardStatus: 'initial' })
  }

  private async pay(input: OrderInput, emit: Emit<SubscriptionPaymentState>, isAnother = false) {
    const { paymentMethod } = this.state
    if (paymentMethod === 'creditCard' && !this.cardToken) return
    this.lastOrder = input
    emit({ submitStatus: 'inProgress' })
    try {
      await wait(500)
      const order = this.orderOf(input)
      const request = subscriptionRequest(this.profile, order, this)
      const bought = await request.run(() => this.register(order), isAnother)
      const { careMember } = bought.result
      if (careMember && !this.isClosed) await switchToSubscriber(careMember)
      emit({ submitStatus: 'success', bought })
    } catch (error) {
      void logError(error)
      const failure = failureOf(error, subscriptionRequest(this.profile))
      // A refused payment also uses up the card token.
      const isTokenSpent = paymentMethod === 'creditCard' && !['unclear', 'unanswered'].includes(failure.kind)
      if (isTokenSpent) this.forgetCard(emit)
      emit({ submitStatus: 'failure', failure })
    }
  }

  private async register(order: NewCareSubscription): Promise<ServerRecord<BoughtSubscription>> {
    const registered = accepted(await this.subscriptions.register(order))
    const paid = registered && paidBillOf(registered)
    const bill = paid ?? registered?.currentBilling
    if (!bill) throw new NothingPaid('The response contains no bill')
    if (isDeclined(bill)) throw new Refusal()
    return { outcome: paid ? 'done' : 'pending', result: { careMember: registered?.careMember ?? null, bill } }
  }

  private orderOf({ shippingAddress, totalAmount, couponCode }: OrderInput): NewCareSubscription {
    const { profileId, firstName, lastName, email } = this.profile
    const { memberId } = userRepository
    if (memberId === null || profileId === null) throw new Error('The recipient has no id')
    const { paymentMethod: paymentType } = this.state
    const { carePackage, cycle } = this.plan
    const person = { memberId, profileId, firstName: firstName ?? '', lastName: lastName ?? '', email: email ?? '' }
    const cardToken = paymentType === 'creditCard' ? this.cardToken : null
    return { ...person, shippingAddress, carePackage, cycle, couponCode, paymentType, cardToken, totalAmount }
  }
}

function failureOf(
  error: unknown,
  { isUnclear, startedAt }: Pick<SingleRequest<unknown>, 'isUnclear' | 'startedAt'>,
): PaymentFailure {
  const reason = reasonOf(error)
  if (error instanceof Refusal) {
    return { kind: isTokenUsed(reason) ? 'cardUsed' : 'refused', code: error.code, reason, startedAt }
  }
  const kind = error instanceof NothingPaid ? 'nothingPaid' : isUnclear ? 'unclear' : 'unanswered'
  return { kind, code: '', reason, startedAt }
}
