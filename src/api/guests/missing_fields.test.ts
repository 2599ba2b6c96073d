import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { onboardingData, publicAccountData } from './public_account_repository'

const text = { EN: 'e', TH: 't', zh_HK: 'h' }

test.each<[string, Field, object]>([
  ['the account of a guest', publicAccountData, { uuid: 'u', token: 't' }],
  [
    'the onboarding',
    onboardingData,
    { isEnabled: true, pages: [{ title: text, description: text, previewAnimationLottie: 'l' }] },
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
