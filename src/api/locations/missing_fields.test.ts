import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { shippingAddressData } from './thai_addresses'

test.each<[string, Field, object]>([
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
