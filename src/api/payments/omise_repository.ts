import { build } from '../../session/build_settings'
import { DioVelmorClient } from '../client'
import { fromKey, type Infer, int, model, text } from '../fields'
import { type Reply, readBody, readReply } from '../reply'
import { postToCardVault } from './card_vault'
import type { OmiseCardInput } from './omise_card_input'

const createTokenResponse = model({
  /** Pays once, in place of the card. None when the card was refused. */
  id: text,
  card: model({ lastDigits: fromKey('last_digits', text) }),
})
export type CreateTokenResponse = Infer<typeof createTokenResponse>

/** Whether a payment was refused because the card has to be typed anew: its token has had its one try. */
export const isTokenSpent = (refusal: string | null): boolean =>
  refusal?.toLowerCase().includes('token was already used') ?? false

const publicConfig = model({ omisePublicKey: text })
type PublicConfig = Infer<typeof publicConfig>

const defaultCreditCard = model({
  /** A number: 0123 comes as 123. */
  lastDigits: int,
  cardBrand: text,
})
/** The card that the operator's servers have kept for a member. */
export type DefaultCreditCard = Infer<typeof defaultCreditCard>

/** Turns cards into tokens, which alone go to the operator's servers. */
export class OmiseRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  createToken(card: OmiseCardInput): Promise<CreateTokenResponse> {
    return this.newOmiseCreateToken(card, build().OMISE_PUBLIC_KEY)
  }

  /** For what is sold in the name of another company, with a key of its own. */
  newOmiseCreateToken(card: OmiseCardInput, publicKey: string): Promise<CreateTokenResponse> {
    const body = {
      card: {
        name: card.name,
        number: card.cardNumber,
        expiration_month: card.expirationMonth,
        expiration_year: card.expirationYear,
        security_code: card.securityCode,
      },
    }
    return postToCardVault('/tokens', body, publicKey).then(readBody(createTokenResponse))
  }

  getOmisePublicKey(packageKey: string): Promise<Reply<PublicConfig | null>> {
    const body = { packageKey, paymentMethod: 'CREDIT_CARD' }
    return this.client.post('velmor-subscription/payment/public-config', body).then(readReply(publicConfig))
  }

  getDefaultCreditCard(packageKey: string): Promise<Reply<DefaultCreditCard | null>> {
    const path = 'velmor-subscription/payment/omise/get-default-card'
    return this.client.post(path, { packageKey }).then(readReply(defaultCreditCard))
  }
}
