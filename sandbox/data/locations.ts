import { type Localized, localized } from './localized'

const english = { name: 'English', slug: 'en', locale: 'en' }
const thai = { name: 'ไทย', slug: 'th', locale: 'th' }
const hongKongChinese = { name: '繁體中文', slug: 'zh-HK', locale: 'zh_HK' }

/** Serves all countries without a location of their own. */
export const international = location(
  5,
  'INTER',
  localized('International', 'ประเทศอื่น ๆ', '其他地區'),
  'Global',
  'USD',
  [english, thai, hongKongChinese],
  ['BD', 'BR', 'CA', 'NZ', 'PH', 'VN'],
)

/** Where the operator serves; the first one is taken unless told otherwise. */
export const locations = [
  location(1, 'TH', localized('Thailand', 'ไทย', '泰國'), 'Thailand', 'THB', [thai, english], ['TH']),
  location(
    2,
    'HK',
    localized('Hong Kong SAR', 'ฮ่องกง', '香港'),
    'Hong Kong',
    'HKD',
    [hongKongChinese, english],
    ['HK', 'MO'],
  ),
  location(3, 'ID', localized('Indonesia', 'อินโดนีเซีย', '印尼'), 'Indonesia', 'IDR', [english], ['ID']),
  location(
    4,
    'EU',
    localized('Europe', 'ยุโรป', '歐洲'),
    'Europe',
    'EUR',
    [english],
    ['DE', 'FR', 'NL', 'AT', 'ES', 'IT'],
  ),
  location(6, 'KR', localized('South Korea', 'เกาหลีใต้', '南韓'), 'Korea', 'USD', [english], ['KR']),
  international,
] as const

export type Location = (typeof locations)[number]

/** The countries that orders are sent to. */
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

/** The location that serves a country. */
export const locationOfCountry = (code: string | null) =>
  locations.find(({ country_codes }) => code !== null && country_codes.includes(code))

function location(
  id: number,
  key: string,
  name: Localized,
  shortName: string,
  currency: string,
  languages: (typeof english)[],
  countryCodes: string[],
) {
  return {
    id,
    key,
    name,
    location_short_name: shortName,
    currency,
    languages,
    country_codes: countryCodes,
    created_at: '2022-03-01T03:00:00.000Z',
    updated_at: '2024-11-18T08:30:00.000Z',
    sequence: id,
    flag: `/cdn/flags/${key.toLowerCase()}.svg`,
  }
}
