/*
 * Holds the shop's sample delivery addresses and pickup branches as constants built once, when the
 * module loads. Saved addresses are looked up by profile number, while branches form a plain list
 * whose entries come from one builder that fills in the parts they share. A branch is later turned
 * into a single line of Thai text, and its name has to be recognizable in that line.
 */
import { localized } from './localized'

export interface SavedAddress {
  readonly id: number
  readonly address: string | null
  readonly subDistrict: string | null
  readonly district: string | null
  readonly province: string | null
  readonly zipCode: string | null
  readonly email: string | null
  readonly fullName: string | null
  readonly phoneNumber: string | null
  /**
   * Holds a two-letter code such as "TH" or "DE". The records below leave `countryName` null,
   * because the name depends on who is asking.
   */
  readonly country: string | null
  /** `addressesOf` adds the name in the user's language. */
  readonly countryName: string | null
  readonly isDefault: boolean | null
  readonly addressType: string | null
}

/**
 * A profile without an entry gives `undefined`, not an empty list, so callers have to handle that
 * case. In the one list here, a single address has `isDefault` set to true.
 */
export const addressesByProfile: ReadonlyMap<number, readonly SavedAddress[]> = new Map([
  [
    2001,
    [
      {
        id: 801,
        address: '88/12 ซอยสุขุมวิท 55 อาคารทองหล่อทาวเวอร์ ชั้น 14',
        subDistrict: 'คลองตันเหนือ',
        district: 'วัฒนา',
        province: 'กรุงเทพมหานคร',
        zipCode: '10110',
        email: 'member@velmor.example',
        fullName: 'Napat Srisuwan',
        phoneNumber: '0812345671',
        country: 'TH',
        countryName: null,
        isDefault: true,
        addressType: null,
      },
      {
        id: 802,
        address: 'Torstrasse 140',
        subDistrict: 'c/o Schneider, 3rd floor',
        district: 'Berlin',
        province: 'Berlin',
        zipCode: '10119',
        email: 'member@velmor.example',
        fullName: 'Napat Srisuwan',
        phoneNumber: '491701234567',
        country: 'DE',
        countryName: null,
        isDefault: false,
        addressType: null,
      },
    ],
  ],
])

/**
 * Keep commas out of the Thai names and keep those names distinct, because the text before the
 * first comma identifies the branch.
 */
export const branches = [
  branch(
    61,
    localized('Velmor Thong Lo', 'Velmor สาขาทองหล่อ', 'Velmor 通羅店'),
    localized(
      '125 Soi Sukhumvit 55, Khlong Tan Nuea, Watthana, Bangkok 10110',
      '125 ซอยสุขุมวิท 55 แขวงคลองตันเหนือ เขตวัฒนา กรุงเทพมหานคร 10110',
      '曼谷瓦他那區素坤逸路 55 巷 125 號，10110',
    ),
    '02-555-0161',
    13.7317,
    100.5823,
  ),
  branch(
    62,
    localized('Velmor Siam', 'Velmor สาขาสยาม', 'Velmor 暹羅店'),
    localized(
      '989 Rama I Road, 4th floor, Pathum Wan, Bangkok 10330',
      '989 ถนนพระรามที่ 1 ชั้น 4 เขตปทุมวัน กรุงเทพมหานคร 10330',
      '曼谷巴吞旺區拉瑪一世路 989 號 4 樓，10330',
    ),
    '02-555-0162',
    13.7466,
    100.5347,
  ),
  branch(
    63,
    localized('Velmor Chiang Mai', 'Velmor สาขาเชียงใหม่', 'Velmor 清邁店'),
    localized(
      '21 Nimmanahaeminda Road, Suthep, Mueang, Chiang Mai 50200',
      '21 ถนนนิมมานเหมินท์ ตำบลสุเทพ อำเภอเมือง เชียงใหม่ 50200',
      '清邁直轄縣尼曼路 21 號，50200',
    ),
    '053-555-163',
    18.7996,
    98.9675,
  ),
]

/** The app recognizes the branch by the Thai name before the comma. */
export const addressOfBranch = ({ addressName, address }: (typeof branches)[number]): string =>
  `${addressName.TH}, ${address.TH}`

/**
 * Has to stay a function declaration: `branches` calls it further up while the module loads, and a
 * `const` arrow function would not be initialized yet. The coordinates serve twice, so `GC` and
 * the query of `mapURL` can't drift apart.
 */
function branch(
  pickupAddressId: number,
  addressName: ReturnType<typeof localized>,
  address: ReturnType<typeof localized>,
  phoneNumber: string,
  lat: number,
  lng: number,
) {
  return {
    pickupAddressId,
    addressName,
    address,
    phoneNumber,
    GC: { lat, lng },
    openingHours: localized('Every day, 10:00 to 20:00', 'เปิดทุกวัน 10:00–20:00 น.', '每日 10:00 至 20:00'),
    country: 'TH',
    mapURL: `https://maps.google.com/?q=${lat},${lng}`,
    mapLabelButton: localized('View on the map', 'ดูแผนที่', '查看地圖'),
  }
}
