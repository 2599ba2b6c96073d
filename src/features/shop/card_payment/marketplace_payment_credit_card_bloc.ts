import { Refusal, send } from '../../../api/load_and_send'
import type { OmiseCardInput } from '../../../api/payments/omise_card_input'
import { type CreateTokenResponse, OmiseRepository } from '../../../api/payments/omise_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { logError } from '../../../telemetry/error_log'
import type { FormStatus } from '../../../ui/inputs/input'

export class CreditCardSubmitted extends EventOf<MarketplacePaymentCreditCardBloc, { card: OmiseCardInput }> {}

export type MarketplacePaymentCreditCardState = {
  readonly status: FormStatus
  /** The payment gateway does not take the card; otherwise there was no answer. */
  readonly isRefused: boolean
  /** Why, if it says so. */
  readonly errorMessage: string | null
  readonly cardToken: CreateTokenResponse | null
}

/** Turns a card into the token that pays an order. */
export class MarketplacePaymentCreditCardBloc extends Bloc<MarketplacePaymentCreditCardState> {
  constructor(private readonly omise = new OmiseRepository()) {
    super({ status: 'pure', isRefused: false, errorMessage: '', cardToken: null })
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
  }

  private onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<MarketplacePaymentCreditCardState>) {
    const tokenise = async () => {
      await wait(300)
      return { cardToken: await this.omise.createToken(card) }
    }
    return send<MarketplacePaymentCreditCardState>(emit, tokenise, (error) => {
      const isRefused = error instanceof Refusal
      if (isRefused) void logError('Credit card is invalid')
      return { isRefused }
    })
  }
}
