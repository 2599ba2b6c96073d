/*
 * Lists the scan packages on sale and the number of scans that some profiles start with.
 */
import { type Localized, localized } from './localized'

export interface ScanPackage {
  readonly id: number
  readonly key: string
  readonly price: number
  readonly credit: number
  readonly expiredInDays: number
  readonly colors: readonly number[]
  readonly isRecommend: boolean
  readonly name: Localized
  readonly label: Localized
  /**
   * Written by hand, not calculated, so it must follow price and credit: 249 / 30 gives 8.30.
   */
  readonly pricePerScan: Localized
  /**
   * The saving compares the price per scan with that of the smallest package: 6.90 against 9.90 is
   * about 30% less. It is text as well and needs updating when either price changes.
   */
  readonly discount?: Localized
}

export const scanPackages: readonly ScanPackage[] = [
  {
    id: 61,
    key: 'scan-10',
    price: 99,
    credit: 10,
    expiredInDays: 30,
    colors: [0xff0a7870],
    isRecommend: false,
    name: localized('10 scans', 'สแกน 10 ครั้ง', '10 次掃描'),
    label: localized('For a weekend of good food', 'สำหรับทริปกินสุดสัปดาห์', '滿足一個美食周末'),
    pricePerScan: localized('฿ 9.90 per scan', 'ครั้งละ ฿ 9.90', '每次 ฿ 9.90'),
  },
  {
    id: 62,
    key: 'scan-30',
    price: 249,
    credit: 30,
    expiredInDays: 90,
    colors: [0xffc2410c, 0xff0a7870],
    isRecommend: true,
    name: localized('30 scans', 'สแกน 30 ครั้ง', '30 次掃描'),
    label: localized('For everybody who eats out', 'สำหรับคนชอบกินข้าวนอกบ้าน', '適合經常外出用膳的你'),
    pricePerScan: localized('฿ 8.30 per scan', 'ครั้งละ ฿ 8.30', '每次 ฿ 8.30'),
  },
  {
    id: 63,
    key: 'scan-100',
    price: 690,
    credit: 100,
    expiredInDays: 365,
    colors: [0xff1d4e89],
    isRecommend: false,
    name: localized('100 scans', 'สแกน 100 ครั้ง', '100 次掃描'),
    label: localized('A whole year of menus', 'สแกนเมนูได้ทั้งปี', '全年餐牌任你掃'),
    pricePerScan: localized('฿ 6.90 per scan', 'ครั้งละ ฿ 6.90', '每次 ฿ 6.90'),
    discount: localized('Save 30%', 'ประหยัด 30%', '節省 30%'),
  },
]

/**
 * The pairs have the shape that a Map constructor accepts. A profile that isn't listed has no
 * entry at all, which differs from an entry of 0.
 */
export const initialScans: readonly (readonly [profileId: number, scans: number])[] = [
  [2001, 12],
  [2002, 3],
]
