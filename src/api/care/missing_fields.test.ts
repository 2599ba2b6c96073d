import * as v from 'valibot'
import { useSandbox } from '../../../sandbox/test_helpers'
import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { readBody } from '../reply'
import { careChargeData } from './billing'
import { readCards } from './card'
import { carePreConsultPackageChargeData } from './pre_consultation'
import { careCouponValidateData, careSubscriptionUpgradeData } from './purchase'
import { careQuizSubmitData } from './quiz'
import { carePresubscriptionData } from './registration'

useSandbox({ app: 'care' })

/** Builds an object in which several keys have the same value: `{ 'id price': 1 }` becomes `{ id: 1, price: 1 }`. */
const record = (values: Readonly<Record<string, unknown>>): Record<string, unknown> =>
  Object.fromEntries(Object.entries(values).flatMap(([keys, value]) => keys.split(' ').map((key) => [key, value])))

const date = '2027-01-15T00:00:00.000Z'
const localized = { EN: 'Sleep', TH: 'นอน', 'zh-HK': '睡眠' }
const addOn = record({ 'id price': 1, 'title type': 'a' })
const doctorInfo = { name: 'Dr. A', image: '/a.png' }

const bill = record({
  'billingId careMemberId cycleNo': 1,
  'basePrice discountCoupon totalDiscount totalAmount': 1.5,
  'referenceId careMemberFullName qrLink': 'a',
  'startBillingDate endBillingDate createdAt': date,
  packageName: 'gold',
  billingStatus: 'PENDING',
  paymentType: 'QR',
  addOn,
})

const careMember = record({
  'id kitId profileId cycle doctorId': 1,
  'isConsultComplete isCurrentPaymentMade isSubscriptionActive isRecurring': true,
  'address subDistrict district province zipCode country phoneNumber': 'a',
  'subscriptionStartDate startBillingCycle endBillingCycle': date,
  packageName: 'gold',
  paymentType: 'CC',
  paymentStatus: 'PAID',
  MemberProfile: record({ 'profileId kitId': 1, 'firstName lastName shortName profileImage': 'a', isPremium: true }),
  omiseTokenDetail: { last_digits: '4242' },
})

const quizSummary = record({
  'title personalizedPackage personalizedPackageName packageImageUrl': 'a',
  'personalizedTextTemplate packageDescription packageDescriptionEnd': localized,
  recommendedPackageName: 'gold',
  recommendedPackageId: 1,
  healthGoalRank: [{ name: localized, rank: 5 }],
})

const cycleData = record({
  'cycleId currentCycleNo totalCycle nextCycleId previousCycleId': 2,
  'cycleStartDate cycleEndDate': '2027-01-15',
  canViewNextCycle: true,
})

const card: Field = v.pipe(
  v.custom<Record<string, unknown>>(() => true),
  v.transform((body) => readCards([body])[0]),
)
const cardOf = (type: string, fieldsOfType: Readonly<Record<string, unknown>>) =>
  record({
    id: 1,
    'cardName imageUrl title description': 'a',
    hasCloseButton: true,
    label: record({ text: 'a', 'textColor backgroundColor': 1 }),
    buttons: [
      record({
        'position modalTemplate customAction text leadingIcon path url': 'a',
        'backgroundColor textColor borderColor leadingIconData leadingIconColor': 1,
        cornerRadius: 1.5,
        backgroundColors: [1, 2],
        navigationType: 'open-modal',
        args: { title: 'a' },
        disabled: true,
      }),
    ],
    footer: record({ 'type title description noteTitle note': 'a', custom: [1, { a: 2 }] }),
    wording: { cycleNo: 'a' },
    type,
    ...fieldsOfType,
  })

test.each<[string, Field, object]>([
  [
    'an upgrade',
    careSubscriptionUpgradeData,
    record({
      'billingId packageCycleId careMemberId currentCycle allCycle cycleNo currentCouponId activationId addOnId': 1,
      'totalAmount discountCoupon discountCoin discountLifetime basePrice originalPaidAmount paidAmount': 1.5,
      'currentUsedPrice remainPaidPrice newPackagePrice newPackagePriceDiscount totalDiscount': 1.5,
      'referenceId packageName qrLink token billingStatus billingType modifiedBy': 'a',
      'startBillingDate endBillingDate updatedAt createdAt': date,
      paymentType: 'CC',
      addOn,
    }),
  ],
  ['a payment', careChargeData, record({ chargeStatus: 'a', 'chargeData successBilling': bill })],
  [
    'the price of a purchase',
    careCouponValidateData,
    record({
      'discountAmount discountCoupon userDiscountCoupon userDiscountLifetime originalPrice totalAmount': 1.5,
      discountType: 'a',
      addOn,
      coupons: [{ couponCode: 'a', couponAmount: 1.5 }],
    }),
  ],
  [
    'a pre-consultation payment',
    carePreConsultPackageChargeData,
    record({
      'id memberProfileId memberId total': 1,
      'referenceId paymentType requestId description status': 'a',
      'updatedAt createdAt': date,
      failureMessage: { code: 1 },
    }),
  ],
  [
    'a prefilled checkout',
    carePresubscriptionData,
    record({
      'profileId memberId cycle': 1,
      'accountToken couponCode': 'a',
      packageName: 'gold',
      isConsultComplete: true,
      address: record({ 'zipCode subDistrict country district address phone province': 'a' }),
    }),
  ],
  ['a card of an unknown type', card, cardOf('news', { rawData: { cycleId: 1 } })],
  [
    'a vitamin card',
    card,
    cardOf('vitamin', {
      data: {
        cycleData,
        canEditStartCycle: true,
        availableDate: { startDate: '2027-01-15', endDate: '2027-01-20' },
        plan: { '2027-01-15': { day: 1, morning: ['a'], evening: ['b'] } },
      },
    }),
  ],
  [
    'a progress card',
    card,
    cardOf('care-progress', { progress: { currentStep: 'a', allSteps: ['a', 'b'] }, data: { cycleData } }),
  ],
  [
    'a consultation card',
    card,
    cardOf('consult-now', {
      data: { meetingModalData: record({ 'logo app title description meetingLink buttonText': 'a', doctorInfo }) },
    }),
  ],
  [
    'a subscription card',
    card,
    cardOf('care-subscription', { data: { carePackage: 'Gold', nextBillingDate: 'a', isExpired: true } }),
  ],
  [
    'a payment card',
    card,
    cardOf('payment', {
      data: record({ 'billingId careMemberId': 1, careMember, careCurrentBillData: bill, isUpgrade: true }),
    }),
  ],
])('reads all fields of %s', (_, field, reply) => {
  expect(missingFields(field, reply, { MemberProfile: 'memberProfile' })).toEqual([])
})

test('rejects a quiz result with an invalid package code, but ignores invalid values in unused fields', () => {
  const read = (summary: object) => readBody(careQuizSubmitData)({ quizSummary: { ...quizSummary, ...summary } })
  expect(read({ recommendedPackageId: 'three', personalizedPackageCode: 'A' }).quizSummary).toMatchObject({
    recommendedPackageId: null,
    personalizedPackageName: 'a',
  })
  expect(() => read({ personalizedPackageCode: 7 })).toThrow('personalizedPackageCode')
})
