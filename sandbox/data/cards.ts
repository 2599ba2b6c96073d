export interface VaultCard {
  readonly name: string
  readonly brand: string
  readonly lastDigits: string
  readonly expirationMonth: number
  readonly expirationYear: number
}

interface DefaultCard {
  /** A number, so 123 means that the card ends in 0123. */
  readonly lastDigits: number
  readonly cardBrand: string
}

export const defaultCards: readonly (readonly [memberId: number, card: DefaultCard])[] = [
  [1001, { lastDigits: 123, cardBrand: 'Visa' }],
]
