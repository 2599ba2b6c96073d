import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { account, ethnicityChoices } from './account'
import { campaignData } from './campaign'
import { consentData, consentStatusesData } from './consent'
import { validateKitData } from './kit'
import { registerFcm } from './push_registration'
import { selectProfile } from './selected_profile'
import { login } from './sign_in'

const date = '2024-01-31T03:00:00Z'

test.each<[string, Field, object]>([
  [
    'an account',
    account,
    {
      ...{ memberId: 1, careMemberId: 2, carePackage: 'silver', profileId: 3, username: 'a@b', firstName: 'Ann' },
      ...{ lastName: 'Lee', shortName: 'AL', personalizedToken: 'p', role: 'admin', gender: 'female' },
      ...{ biologicalSex: 'female', bloodGroup: 'A', email: 'a@b', birthDate: '1990-03-05', height: 160.5, weight: 50 },
      ...{ ethnicity: [{ id: 1, name: 'Thai' }], phone: '08', profileImage: 'i', address: 'Bangkok', kitId: 4 },
      ...{ kitCode: 'VD', createdAt: date, updatedAt: date, isMainKit: true, kitStatus: 'READY' },
      ...{ notifications: { unread: 5 }, isPremium: true, packageId: 6, packageName: 'Premium' },
      ...{ canUpgradePackage: true, couponCode: 'C', partnerIds: [7], isEmailVerified: true, isQuizDone: true },
      partner: { partnerName: 'Clinic', bannerUrl: 'b', bannerBgUrl: 'g' },
      ...{ referralLink: 'l', coinAmount: 8.5, referralContent: 'r' },
    },
  ],
  ['the ethnicities', ethnicityChoices, { ethnicity: [{ id: 1, name: 'Thai' }], min: 2, max: 3 }],
  ['a campaign', campaignData, { id: 1, name: 'Welcome', isActive: true, imageUrl: 'i' }],
  ['a consent', consentData, { id: 1, key: 'k', register_description_en: 'e', register_description_th: 't' }],
  [
    'the consents for products',
    consentStatusesData,
    {
      consentStatuses: [{ productName: 'Sleep', productKey: 'sleep', consentStatus: true }],
      details: 'd',
      reportSummaryContent: 'r',
    },
  ],
  ['an unregistered kit', validateKitData, { packageId: 2, isPremium: true }],
  [
    'a push registration',
    registerFcm,
    {
      ...{ id: 1, profileId: 2, kitId: 3, kitCode: 'VD', memberId: 4, isActive: true, fcmToken: 'f', appName: 'dna' },
      ...{ appVersion: '1', deviceInfo: 'd', updatedAt: date, createdAt: date },
      ...{ firstName: 'Ann', lastName: 'Lee', shortName: 'AL' },
    },
  ],
  [
    'a selected profile',
    selectProfile,
    {
      ...{ id: 1, memberId: 2, kitId: 3, isPremium: true, canUpgradePackage: true, action: 'a', partnerIds: [4] },
      ...{ updatedAt: date, createdAt: date, data: { any: 'thing' } },
    },
  ],
  ['a sign-in', login, { memberId: 1, username: 'a@b', fullName: 'Ann Lee', shortName: 'AL', token: 't' }],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply)).toEqual([])
})
