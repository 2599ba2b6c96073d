const english = { name: 'English', slug: 'en', locale: 'en' }
const thai = { name: 'ไทย', slug: 'th', locale: 'th' }
const hongKongChinese = { name: '繁體中文', slug: 'zh-HK', locale: 'zh_HK' }

/** Where the operator serves; the first one is taken unless told otherwise. */
export const locations = [
  location(1, 'TH', 'Thailand', 'Thailand', 'THB', [thai, english], ['TH']),
  location(2, 'HK', 'Hong Kong SAR', 'Hong Kong', 'HKD', [hongKongChinese, english], ['HK', 'MO']),
  location(3, 'ID', 'Indonesia', 'Indonesia', 'IDR', [english], ['ID']),
  location(4, 'EU', 'Europe', 'Europe', 'EUR', [english], ['DE', 'FR', 'NL', 'AT', 'ES', 'IT']),
  location(6, 'KR', 'South Korea', 'Korea', 'USD', [english], ['KR']),
  location(
    5,
    'INTER',
    'International',
    'Global',
    'USD',
    [english, thai, hongKongChinese],
    ['US', 'GB', 'SG', 'JP', 'AU', 'BD'],
  ),
] as const

const countryNames: Readonly<Record<string, string>> = {
  TH: 'Thailand',
  HK: 'Hong Kong',
  MO: 'Macao',
  ID: 'Indonesia',
  KR: 'South Korea',
  DE: 'Germany',
  FR: 'France',
  NL: 'Netherlands',
  AT: 'Austria',
  ES: 'Spain',
  IT: 'Italy',
  US: 'United States',
  GB: 'United Kingdom',
  SG: 'Singapore',
  JP: 'Japan',
  AU: 'Australia',
  BD: 'Bangladesh',
}

/** The countries that orders are sent to, with the location that serves each. */
export const countries = Object.fromEntries(
  locations.flatMap(({ key, currency, country_codes }) =>
    country_codes.map((code) => [code, { countryName: countryNames[code], locationKey: key, currency }]),
  ),
)

function location(
  id: number,
  key: string,
  name: string,
  shortName: string,
  currency: string,
  languages: (typeof english)[],
  countryCodes: string[],
) {
  return {
    id,
    key,
    location_name: name,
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
