import { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { type FailureReason, send } from '../../../api/load_and_send'
import { sendOrCheck } from '../../../api/lost_response'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { OmiseRepository } from '../../../api/payments/omise_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { attempt } from '../../../telemetry/error_log'
import type { FormStatus } from '../../../ui/inputs/input'
import { findSubscription, lastCardDigits, ownCareMemberId } from './own_subscription'

export class CreditCardSubmitted extends EventOf<ChangePaymentMethodBloc, { card: OmiseCardInput }> {}

export type ChangePaymentMethodState = {
  readonly status: FormStatus
  readonly errorMessage: FailureReason
}

export class ChangePaymentMethodBloc extends Bloc<ChangePaymentMethodState> {
  constructor(
    private readonly subscriptions = new CareSubscriptionRepository(),
    private readonly omise = new OmiseRepository(),
  ) {
    super({ status: 'pure', errorMessage: '' })
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
  }

  private onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<ChangePaymentMethodState>) {
    return send(emit, async () => {
      // Only needed if the response gets lost. So don't wait for it.
      const previousLastDigits = attempt(() => this.findLastDigits())
      const { id } = await this.omise.createToken(card)
      const lastDigits = card.cardNumber.slice(-4)
      await sendOrCheck(
        () => this.subscriptions.updateCreditCard(ownCareMemberId(), id),
        // If the old and the new card have the same last digits, the app can't tell which card is saved.
        async () => {
          const previous = await previousLastDigits
          return previous !== undefined && previous !== lastDigits && (await this.findLastDigits()) === lastDigits
        },
      )
    })
  }

  private async findLastDigits(): Promise<string | null> {
    return lastCardDigits((await findSubscription(this.subscriptions)).careMember)
  }
}
