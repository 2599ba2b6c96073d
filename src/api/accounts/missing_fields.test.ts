import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { ethnicityChoices } from './account'

test.each<[string, Field, object]>([
  ['the ethnicities', ethnicityChoices, { ethnicity: [{ id: 1, name: 'Thai' }], min: 2, max: 3 }],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
