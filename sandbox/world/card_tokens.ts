import type { VaultCard } from '../data/cards'
import { RefusedCall } from '../replies'
import { partOfWorld } from './parts'

interface CardToken {
  readonly card: VaultCard
  readonly isRefusedAtCharge: boolean
  isUsed: boolean
}

/** What the payment gateway has handed out, by the id of the token. */
export const cards = partOfWorld(() => ({ tokens: new Map<string, CardToken>() }))

/**
 * Takes money from the card behind a token, which is worth nothing afterwards. A `failureMessage` says that the bank
 * did not pay; a token that does not exist or was used before ends the call.
 */
export function chargeCard(tokenId: string): { card: VaultCard; failureMessage: string | null } {
  const token = cards.tokens.get(tokenId)
  if (!token) throw new RefusedCall('INVALID_CARD_TOKEN', `token ${tokenId} was not found`)
  if (token.isUsed) throw new RefusedCall('USED_CARD_TOKEN', 'token was already used')
  token.isUsed = true
  return {
    card: token.card,
    failureMessage: token.isRefusedAtCharge ? 'Payment was rejected by the card issuer' : null,
  }
}
