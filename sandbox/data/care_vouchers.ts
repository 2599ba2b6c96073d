import type { CareTier } from './care_packages'

export interface CareVoucher {
  readonly salesChannel: string
  readonly packageName: CareTier
  /** How many months it pays for. */
  readonly cycleNo: number
  readonly price: number
  /** Its months begin only when it is used. */
  readonly isWithoutDates?: boolean
  readonly isExpired?: boolean
  isUsed: boolean
}

/** What customers have bought on marketplaces, by code; on the voucher it stands in groups of four. */
export function careVouchers(): Map<string, CareVoucher> {
  return new Map(
    Object.entries({
      SHPE6GLDVLMR2025: voucher('SHOPEE', 'gold', 6, 19_900),
      LZDA3SLVVLMR2025: voucher('LAZADA', 'silver', 3, 5_990),
      // For months that the app itself does not sell.
      JDTH2STDVLMR2025: voucher('JD', 'standard', 2, 2_590),
      SHPE1SLVNODATE25: { ...voucher('SHOPEE', 'silver', 1, 2_190), isWithoutDates: true },
      // From a marketplace that the app does not know.
      TKTK3GLDVLMR2025: voucher('TIKTOK', 'gold', 3, 10_490),
      LZDA1STDUSED2024: { ...voucher('LAZADA', 'standard', 1, 1_390), isUsed: true },
      SHPE3SLVPAST2023: { ...voucher('SHOPEE', 'silver', 3, 5_990), isExpired: true },
    }),
  )
}

function voucher(salesChannel: string, packageName: CareTier, cycleNo: number, price: number): CareVoucher {
  return { salesChannel, packageName, cycleNo, price, isUsed: false }
}
