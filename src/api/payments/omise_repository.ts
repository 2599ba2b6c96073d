import { build } from '../../session/build_settings'
import { logError } from '../../telemetry/error_log'
import { DioVelmorClient } from '../client'
import { bool, fromKey, type Infer, int, model, text } from '../fields'
import { Refusal } from '../load_and_send'
import { eachIfReadable } from '../readable_fields'
import { type Reply, readBody, readReply } from '../reply'
import { postToCardVault } from './card_vault'
import type { OmiseCardInput } from './omise_card_input'

const card = model({
  lastDigits: fromKey('last_digits', text),
  ...eachIfReadable({
    object: text,
    id: text,
    livemode: bool,
    location: text,
    deleted: bool,
    createdAt: fromKey('created_at', text),
    street1: text,
    street2: text,
    city: text,
    state: text,
    postalCode: fromKey('postal_code', text),
    country: text,
    phoneNumber: fromKey('phone_number', text),
    financing: text,
    bank: text,
    firstDigits: fromKey('first_digits', text),
    brand: text,
    expirationMonth: fromKey('expiration_month', int),
    expirationYear: fromKey('expiration_year', int),
    fingerprint: text,
    name: text,
    securityCodeCheck: fromKey('security_code_check', bool),
  }),
})

export const createTokenResponse = model({
  /** Token for a single payment. */
  id: text,
  card,
  ...eachIfReadable({
    object: text,
    livemode: bool,
    location: text,
    chargeStatus: fromKey('charge_status', text),
    createdAt: fromKey('created_at', text),
    used: bool,
  }),
})
export type CreateTokenResponse = Infer<typeof createTokenResponse> & { readonly id: string }

/** Returns true if the card token was already used. The user must then enter the card again. */
export const isTokenUsed = (refusal: string | null): boolean =>
  refusal?.toLowerCase().includes('token was already used') ?? false

export const publicConfig = model({
  omisePublicKey: text,
  ...eachIfReadable({ paymentAccountKey: text, companyName: text }),
})
type PublicConfig = Infer<typeof publicConfig>

export const defaultCreditCard = model({
  /** The server sends a number, so "0123" becomes 123. */
  lastDigits: int,
  cardBrand: text,
  ...eachIfReadable({
    id: int,
    expirationMonth: int,
    expirationYear: int,
    email: text,
    fullName: text,
    country: text,
    createdAt: text,
    updatedAt: text,
  }),
})
export type DefaultCreditCard = Infer<typeof defaultCreditCard>

/** Only the payment gateway receives the card data. Our own server receives a token. */
export class OmiseRepository {
  constructor(private readonly client = new DioVelmorClient()) {}

  createToken(card: OmiseCardInput): Promise<CreateTokenResponse> {
    return this.newOmiseCreateToken(card, build().OMISE_PUBLIC_KEY)
  }

  /** `publicKey` identifies the seller at the payment gateway. */
  async newOmiseCreateToken(card: OmiseCardInput, publicKey: string): Promise<CreateTokenResponse> {
    const body = {
      card: {
        name: card.name,
        number: card.cardNumber,
        expiration_month: card.expirationMonth,
        expiration_year: card.expirationYear,
        security_code: card.securityCode,
      },
    }
    const token = await postToCardVault('/tokens', body, publicKey).then(readBody(createTokenResponse))
    const { id } = token
    if (id) return { ...token, id }
    void logError('The card vault returned no token')
    throw new Refusal()
  }

  getOmisePublicKey(packageKey: string): Promise<Reply<PublicConfig | null>> {
    const body = { packageKey, paymentMethod: 'CREDIT_CARD' }
    const read = readReply(publicConfig, { isStatusOptional: true })
    return this.client.post('velmor-subscription/payment/public-config', body).then(read)
  }

  getDefaultCreditCard(packageKey: string): Promise<Reply<DefaultCreditCard | null>> {
    const path = 'velmor-subscription/payment/omise/get-default-card'
    return this.client.post(path, { packageKey }).then(readReply(defaultCreditCard))
  }
}
