import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { countryData, locationData } from './location_repository'
import { shippingAddressData } from './thai_addresses'

const date = '2024-01-31T03:00:00Z'

test.each<[string, Field, object]>([
  [
    'a location',
    locationData,
    {
      ...{ id: 1, key: 'TH', location_name: 'Thailand', location_short_name: 'TH', currency: 'THB' },
      ...{ languages: [{ name: 'Thai', slug: 'th', locale: 'th' }], country_codes: ['TH'] },
      ...{ created_at: date, updated_at: date, sequence: 2, flag: 'f' },
    },
  ],
  ['a country', countryData, { countryName: 'Thailand', locationKey: 'TH', currency: 'THB' }],
  [
    'the Thai addresses',
    shippingAddressData,
    {
      provinces: [{ PROVINCE_ID: 1, GEO_ID: 2, PROVINCE_CODE: '10', PROVINCE_NAME: 'ก', PROVINCE_NAME_EN: 'K' }],
      districts: [
        {
          ...{ DISTRICT_ID: 3, PROVINCE_ID: 1, GEO_ID: 2, DISTRICT_CODE: '1001' },
          ...{ DISTRICT_NAME: 'ข', DISTRICT_NAME_EN: 'D' },
        },
      ],
      subDistricts: [
        {
          ...{ SUB_DISTRICT_ID: 4, DISTRICT_ID: 3, PROVINCE_ID: 1, GEO_ID: 2, SUB_DISTRICT_CODE: '100101' },
          ...{ SUB_DISTRICT_NAME: 'ค', SUB_DISTRICT_NAME_EN: 'S' },
        },
      ],
      zipcodes: [
        {
          ...{ SUB_DISTRICT_ID: '4', DISTRICT_ID: '3', PROVINCE_ID: '1', ZIPCODE_ID: 5 },
          ...{ SUB_DISTRICT_CODE: '100101', ZIPCODE: '10200' },
        },
      ],
    },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
