interface Terms {
  readonly currency: string
  /** Value of one baht in this currency. */
  readonly rate: number
  /** Prices are rounded up to a multiple of `step`. Then `deduction` is subtracted: 3,100 - 2 = 3,098 HKD. */
  readonly step: number
  readonly deduction: number
  readonly shippingFee: number
  readonly freeShippingFrom: number
}

export const shopTermsByRegion = {
  TH: { currency: 'THB', rate: 1, step: 1, deduction: 0, shippingFee: 49.5, freeShippingFrom: 1_500 },
  HK: { currency: 'HKD', rate: 0.24, step: 10, deduction: 2, shippingFee: 45, freeShippingFrom: 500 },
  ID: { currency: 'IDR', rate: 450, step: 1_000, deduction: 0, shippingFee: 25_000, freeShippingFrom: 750_000 },
  EU: { currency: 'EUR', rate: 0.028, step: 1, deduction: 0.1, shippingFee: 9.9, freeShippingFrom: 120 },
  KR: { currency: 'USD', rate: 0.03, step: 1, deduction: 0, shippingFee: 15, freeShippingFrom: 150 },
  INTER: { currency: 'USD', rate: 0.03, step: 1, deduction: 0, shippingFee: 20, freeShippingFrom: 200 },
} satisfies Record<string, Terms>

export type ShopLocation = keyof typeof shopTermsByRegion
