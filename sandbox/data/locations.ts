/*
 * Builds the regions of the shop, with currency, languages, flag and countries, and finds the
 * region for a country code. `location` fills in the parts that all regions share while the module
 * loads. It reads `locationKeys` for the numbering, so that list must stay above the first call.
 * Each country code of a region also has a name in `countryNames`, so a new country needs both
 * entries.
 */
import { type Localized, localized } from './localized'

/** Their order defines the IDs and positions of the regions. */
const locationKeys = ['TH', 'HK', 'ID', 'EU', 'KR', 'INTER']

/**
 * The same object is also the last entry of `locations`, so a change to it shows in both.
 */
export const international = location('INTER', localized('International', 'ประเทศอื่น ๆ', '其他地區'), 'USD', [
  'BD',
  'BR',
  'CA',
  'NZ',
  'PH',
  'VN',
])

/** The first region is the default. */
export const locations = [
  location('TH', localized('Thailand', 'ไทย', '泰國'), 'THB', ['TH']),
  location('HK', localized('Hong Kong SAR', 'ฮ่องกง', '香港'), 'HKD', ['HK', 'MO']),
  location('ID', localized('Indonesia', 'อินโดนีเซีย', '印尼'), 'IDR', ['ID']),
  location('EU', localized('Europe', 'ยุโรป', '歐洲'), 'EUR', ['DE', 'FR', 'NL', 'AT', 'ES', 'IT']),
  location('KR', localized('South Korea', 'เกาหลีใต้', '南韓'), 'USD', ['KR']),
  international,
] as const

export type Location = (typeof locations)[number]

/** Countries to which the shop delivers. */
export const countryNames: Readonly<Record<string, Localized>> = {
  TH: localized('Thailand', 'ไทย', '泰國'),
  HK: localized('Hong Kong', 'ฮ่องกง', '香港'),
  MO: localized('Macao', 'มาเก๊า', '澳門'),
  ID: localized('Indonesia', 'อินโดนีเซีย', '印尼'),
  KR: localized('South Korea', 'เกาหลีใต้', '南韓'),
  DE: localized('Germany', 'เยอรมนี', '德國'),
  FR: localized('France', 'ฝรั่งเศส', '法國'),
  NL: localized('Netherlands', 'เนเธอร์แลนด์', '荷蘭'),
  AT: localized('Austria', 'ออสเตรีย', '奧地利'),
  ES: localized('Spain', 'สเปน', '西班牙'),
  IT: localized('Italy', 'อิตาลี', '意大利'),
  BD: localized('Bangladesh', 'บังกลาเทศ', '孟加拉'),
  BR: localized('Brazil', 'บราซิล', '巴西'),
  CA: localized('Canada', 'แคนาดา', '加拿大'),
  NZ: localized('New Zealand', 'นิวซีแลนด์', '新西蘭'),
  PH: localized('Philippines', 'ฟิลิปปินส์', '菲律賓'),
  VN: localized('Vietnam', 'เวียดนาม', '越南'),
}

/**
 * Compares exactly, including case: `MO` gives the `HK` region. Null or an unlisted code such as
 * `US` gives undefined, not `international`.
 */
export const locationOfCountry = (code: string | null) =>
  locations.find(({ country_codes }) => code !== null && country_codes.includes(code))

function location(key: string, name: Localized, currency: string, countryCodes: string[]) {
  // The position in `locationKeys` plus one gives both `id` and `sequence`: `TH` gets 1 and
  // `INTER` gets 6. A key that is not in that list would get 0, because `indexOf` returns -1.
  return {
    id: locationKeys.indexOf(key) + 1,
    key,
    name,
    location_short_name: key,
    currency,
    languages: [
      { name: 'ไทย', slug: 'th', locale: 'th' },
      { name: 'English', slug: 'en', locale: 'en' },
      { name: '繁體中文', slug: 'hk', locale: 'zh-HK' },
    ],
    country_codes: countryCodes,
    created_at: '2023-03-01T03:00:00.000Z',
    updated_at: '2024-11-18T03:00:00.000Z',
    sequence: locationKeys.indexOf(key) + 1,
    flag: `/cdn/flags/${key.toLowerCase()}.svg`,
  }
}
