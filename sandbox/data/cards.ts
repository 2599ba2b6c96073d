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
  readonly id: number
  /** Without leading zeros. */
  readonly lastDigits: number
  readonly cardBrand: string
  readonly expirationMonth: number
  readonly expirationYear: number
  readonly email: string
  readonly fullName: string
  readonly country: string
  readonly createdAt: string
  readonly updatedAt: string
}

export const savedCards: readonly (readonly [memberId: number, card: SavedCard])[] = [
  [
    1001,
    {
      id: 7001,
      // The card ends in 0123.
      lastDigits: 123,
      cardBrand: 'Visa',
      expirationMonth: 8,
      expirationYear: 2031,
      email: 'member@velmor.example',
      fullName: 'Napat Srisuwan',
      country: 'th',
      createdAt: '2024-03-02T04:11:09.000Z',
      updatedAt: '2024-03-02T04:11:09.000Z',
    },
  ],
]
