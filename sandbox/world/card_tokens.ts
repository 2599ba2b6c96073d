/*
 * Holds single-use card tokens and the default card of each member. Charging a token marks it as
 * used and returns the card together with a possible refusal, so the caller decides what a
 * declined card means.
 */
import { defaultCards, type VaultCard } from '../data/cards'
import type { Localized } from '../data/localized'
import type { Member } from '../data/people'
import { refusals } from '../data/refusals'
import { RefusedCall } from '../replies'
import { resettableState } from './resettable_state'

interface CardToken {
  readonly card: VaultCard
  readonly isRefusedAtCharge: boolean
  isUsed: boolean
}

export const cards = resettableState(() => ({
  tokensById: new Map<string, CardToken>(),
  defaultCardByMember: new Map(defaultCards),
}))

/** Each token works only once. If the bank declines the card, `failureMessage` contains the reason. */
export function chargeCard(tokenId: string): { card: VaultCard; failureMessage: Localized | null } {
  const token = cards.tokensById.get(tokenId)
  if (!token) throw new RefusedCall('INVALID_CARD_TOKEN', `token ${tokenId} was not found`)
  if (token.isUsed) throw new RefusedCall('USED_CARD_TOKEN', 'token was already used')
  // Set before the refusal is evaluated, so a declined card uses up its token too. An unknown
  // token throws earlier and changes nothing.
  token.isUsed = true
  return { card: token.card, failureMessage: token.isRefusedAtCharge ? refusals.PAYMENT_FAILED : null }
}

/**
 * Replaces the previous default, because the map holds one card per member id.
 */
export function setDefaultCard({ memberId }: Member, { brand, lastDigits }: VaultCard): void {
  cards.defaultCardByMember.set(memberId, { lastDigits: Number(lastDigits), cardBrand: brand })
}
