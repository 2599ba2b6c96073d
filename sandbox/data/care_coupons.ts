/**
 * Maps each coupon code to a discount in percent or in baht.
 */
export const careCoupons: Readonly<Record<string, { percent?: number; baht?: number; isExpired?: boolean }>> = {
  WELCOME10: { percent: 10 },
  CARE500: { baht: 500 },
  FREECARE: { percent: 100 },
  SUMMER24: { percent: 20, isExpired: true },
}
