import type { SavedCard } from '../world'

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
