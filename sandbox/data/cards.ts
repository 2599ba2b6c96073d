/** A card as the vault shows it to those who charge it. */
export interface VaultCard {
  readonly name: string
  readonly brand: string
  readonly lastDigits: string
  readonly expirationMonth: number
  readonly expirationYear: number
}

/** A card with which a member pays unless another one is given. */
interface SavedCard {
  /** Without leading zeros. */
  readonly lastDigits: number
  readonly cardBrand: string
}

export const savedCards: readonly (readonly [memberId: number, card: SavedCard])[] = [
  [
    1001,
    {
      // The card ends in 0123.
      lastDigits: 123,
      cardBrand: 'Visa',
    },
  ],
]
