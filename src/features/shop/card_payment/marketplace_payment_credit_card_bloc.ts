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
  /** True if the payment gateway has rejected the card. */
  readonly isRefused: boolean
  readonly errorMessage: string | null
  readonly cardToken: CreateTokenResponse | null
}

/** Exchanges the card data for a token. The checkout pays with this token. */
export class MarketplacePaymentCreditCardBloc extends Bloc<MarketplacePaymentCreditCardState> {
  constructor(private readonly omise = new OmiseRepository()) {
    super({ status: 'pure', isRefused: false, errorMessage: '', cardToken: null })
    this.on(CreditCardSubmitted, this.onCreditCardSubmitted, 'droppable')
  }

  private onCreditCardSubmitted({ card }: CreditCardSubmitted, emit: Emit<MarketplacePaymentCreditCardState>) {
    const createToken = async () => {
      await wait(300)
      return { cardToken: await this.omise.createToken(card) }
    }
    return send<MarketplacePaymentCreditCardState>(emit, createToken, (error) => {
      const isRefused = error instanceof Refusal
      if (isRefused) void logError('Credit card is invalid')
      return { isRefused }
    })
  }
}
