import { savedCards, type VaultCard } from '../data/cards'
import type { Localized } from '../data/localized'
import type { Member } from '../data/people'
import { refusals } from '../data/refusals'
import { RefusedCall } from '../replies'
import { partOfWorld } from './parts'

interface CardToken {
  readonly card: VaultCard
  readonly isRefusedAtCharge: boolean
  isUsed: boolean
}

export const cards = partOfWorld(() => ({
  /** What the payment gateway has handed out, by the id of the token. */
  tokens: new Map<string, CardToken>(),
  /** With what members pay unless they give another card, by the member's id. */
  saved: new Map(savedCards),
}))

/**
 * Takes money from the card behind a token, which is worth nothing afterwards. A `failureMessage` says that the bank
 * did not pay; a token that does not exist or was used before ends the call.
 */
export function chargeCard(tokenId: string): { card: VaultCard; failureMessage: Localized | null } {
  const token = cards.tokens.get(tokenId)
  if (!token) throw new RefusedCall('INVALID_CARD_TOKEN', `token ${tokenId} was not found`)
  if (token.isUsed) throw new RefusedCall('USED_CARD_TOKEN', 'token was already used')
  token.isUsed = true
  return { card: token.card, failureMessage: token.isRefusedAtCharge ? refusals.PAYMENT_FAILED : null }
}

/** From now on the member pays with this card unless another one is given. */
export function saveCard({ memberId }: Member, { brand, lastDigits }: VaultCard): void {
  cards.saved.set(memberId, { lastDigits: Number(lastDigits), cardBrand: brand })
}
