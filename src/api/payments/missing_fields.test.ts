import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { createTokenResponse } from './omise_repository'

test.each<[string, Field, object]>([
  [
    'a card token',
    createTokenResponse,
    {
      ...{ object: 'token', id: 'tokn_1', livemode: true, location: 'l', charge_status: 'unknown' },
      ...{ created_at: '2024-01-31T03:00:00Z', used: true },
      card: {
        ...{ object: 'card', id: 'card_1', livemode: true, location: 'l', deleted: true, created_at: 'c' },
        ...{ street1: '1', street2: '2', city: 'Bangkok', state: 's', postal_code: '10200', country: 'th' },
        ...{ phone_number: '08', financing: 'credit', bank: 'b', first_digits: '424242', last_digits: '4242' },
        ...{ brand: 'Visa', expiration_month: 12, expiration_year: 2035, fingerprint: 'f', name: 'Ann Lee' },
        security_code_check: true,
      },
    },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
