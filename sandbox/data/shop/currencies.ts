interface Terms {
  readonly currency: string
  /** What a baht, and so a coin, is worth. */
  readonly rate: number
  /** Prices are multiples of it … */
  readonly step: number
  /** … less this. */
  readonly less: number
  readonly shippingFee: number
  /** Whoever buys for so much pays no shipping. */
  readonly freeShippingFrom: number
}

/** On which terms the shop sells in each location. */
export const termsOfShop = {
  TH: { currency: 'THB', rate: 1, step: 1, less: 0, shippingFee: 49.5, freeShippingFrom: 1_500 },
  HK: { currency: 'HKD', rate: 0.24, step: 10, less: 2, shippingFee: 45, freeShippingFrom: 500 },
  ID: { currency: 'IDR', rate: 450, step: 1_000, less: 0, shippingFee: 25_000, freeShippingFrom: 750_000 },
  EU: { currency: 'EUR', rate: 0.028, step: 1, less: 0.1, shippingFee: 9.9, freeShippingFrom: 120 },
  KR: { currency: 'USD', rate: 0.03, step: 1, less: 0, shippingFee: 15, freeShippingFrom: 150 },
  INTER: { currency: 'USD', rate: 0.03, step: 1, less: 0, shippingFee: 20, freeShippingFrom: 200 },
} satisfies Record<string, Terms>

export type ShopLocation = keyof typeof termsOfShop
