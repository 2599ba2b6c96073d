import type { CareTier } from './care_packages'

export interface CareVoucher {
  readonly salesChannel: string
  readonly packageName: CareTier
  /** Number of cycles that the voucher pays for. */
  readonly cycleNo: number
  readonly price: number
  readonly isWithoutDates?: boolean
  readonly isExpired?: boolean
  isUsed: boolean
}

export function careVouchers(): Map<string, CareVoucher> {
  return new Map(
    Object.entries({
      SHPE6GLDVLMR2025: voucher('SHOPEE', 'gold', 6, 19_900),
      LZDA3SLVVLMR2025: voucher('LAZADA', 'silver', 3, 5_990),
      // A voucher for two cycles. The app sells no such plan.
      JDTH2STDVLMR2025: voucher('JD', 'standard', 2, 2_590),
      SHPE1SLVNODATE25: { ...voucher('SHOPEE', 'silver', 1, 2_190), isWithoutDates: true },
      // The app has no logo for this marketplace.
      TKTK3GLDVLMR2025: voucher('TIKTOK', 'gold', 3, 10_490),
      LZDA1STDUSED2024: { ...voucher('LAZADA', 'standard', 1, 1_390), isUsed: true },
      SHPE3SLVPAST2023: { ...voucher('SHOPEE', 'silver', 3, 5_990), isExpired: true },
    }),
  )
}

function voucher(salesChannel: string, packageName: CareTier, cycleNo: number, price: number): CareVoucher {
  return { salesChannel, packageName, cycleNo, price, isUsed: false }
}
