import * as v from 'valibot'
import { useSandbox } from '../../../sandbox/test_helpers'
import type { Field } from '../fields'
import { missingFields } from '../missing_fields'
import { readBody } from '../reply'
import { careAppointmentData } from './appointment'
import { careChargeData, careRenewData } from './billing'
import { readCards } from './card'
import { careSubscriptionHistoryData } from './history'
import { carePackageData } from './package_catalog'
import { carePreConsultPackageChargeData, carePreConsultPackageData } from './pre_consultation'
import { careCouponValidateData, careSubscriptionUpgradeData } from './purchase'
import { careInformationAnswerData, careQuestionnaireData } from './questionnaire'
import { careQuizData, careQuizSubmitData } from './quiz'
import { careMemberProfile, carePresubscriptionData, careQuizCreateAccount } from './registration'
import { careSubscriptionData } from './subscription'
import { activationValidateData, applyCodeData } from './voucher'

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

const packageTexts = { text_en: 'Blend', text_th: 'สูตร' }
const packageDetail = record({
  'packageCycleId cycleNo price': 1,
  'cycleStartDate cycleEndDate': date,
  packageName: 'gold',
})

const step = record({
  'id order minChoice maxChoice': 1,
  'canExistingMemberSkip shouldSkip': true,
  'variable quizImageUrl': 'a',
  'greetingTitle quizTitle quizTitle2 quizHelperText PDPAText quizBtnText': localized,
  screenType: 'QUESTION',
  userAction: 'get-summarize',
  quizType: 'sorting-answer',
  inputType: 'email',
  quizChoices: [record({ choiceId: 1, 'choiceTitle choiceBody': localized, choiceKey: 'a' })],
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
    'a subscription',
    careSubscriptionData,
    record({
      careMember,
      'currentBilling successBilling upgradeBill': bill,
      currentCycle: record({
        'cycleId careMemberId period packageCycleId': 1,
        'cycleStartDate cycleEndDate shippingDate': date,
        cycleStatus: 'ONGOING',
      }),
      consultStatus: record({
        consultId: 1,
        'startAt endAt date meetingLink': 'a',
        scheduleDate: date,
        status: 'PENDING',
        isArchive: true,
        doctorInfo,
      }),
      lastCancelBilling: record({
        'billingId totalAmount basePrice': 1,
        'discountCoupon discountCoin discountLifetime': 1.5,
        'startBillingDate paymentType': 'a',
      }),
    }),
  ],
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
  ['a renewal', careRenewData, { type: 'ACTIVE', currentBilling: bill }],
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
    'a history entry',
    careSubscriptionHistoryData,
    record({
      cycleId: 1,
      'prescribedBy approvedBy shippingAddress shippingCompany trackingNo startDate endDate': 'a',
      'cycleStartDate cycleEndDate': date,
      cycleStatus: 'ONGOING',
      package: 'gold',
      trackingStatus: 'SUCCESS',
    }),
  ],
  [
    'a package',
    carePackageData,
    {
      id: 1,
      name: 'gold',
      detail: record({
        description: [{ icon: 'a', ...packageTexts }],
        color: ['#fff'],
        shortDescription: packageTexts,
        'isMostPopular isRecommended': true,
      }),
      cycle: [
        record({
          'cycle price': 1,
          subscriptionPeriod: 'a',
          detail: record({
            'recommendedFlag isMostPopular': true,
            discountAds: 'a',
            'listed_price listed_price_per_cycle price_per_cycle': 1,
          }),
        }),
      ],
    },
  ],
  [
    'the quiz',
    careQuizData,
    record({
      quizLogKey: 'a',
      'healthGoalsVersion quizId version': 1,
      'questions feedbackQuestion': [step],
      goodbyeScreen: record({ 'imageUrl signatureText': 'a', 'message quizBtnText': localized }),
    }),
  ],
  ['the quiz result', careQuizSubmitData, { quizSummary }],
  [
    'the questionnaire',
    careQuestionnaireData,
    {
      surveyId: 1,
      surveyKey: 'a',
      questions: [
        {
          question_id: 1,
          question: 'a',
          type: 'single',
          choices: [record({ 'choice_id score': 1, 'text img_src key': 'a' })],
        },
      ],
    },
  ],
  ['a saved answer', careInformationAnswerData, { question_id: 1, question: localized, type: 'text', answer: 'a' }],
  ['a day with appointments', careAppointmentData, { date, timeSlots: [{ time: '09:00', available: true }] }],
  [
    'a pre-consultation package',
    carePreConsultPackageData,
    record({ isVelmorDNAMember: true, 'title packageKey': 'a', description: localized, price: 1 }),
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
    'a new account',
    careQuizCreateAccount,
    record({ 'memberId profileId': 1, 'username fullName shortName token': 'a' }),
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
  [
    'a profile',
    careMemberProfile,
    record({
      'profileId careMemberId cycleNo remainCycle currentCycle': 1,
      'kitCode firstName lastName shortName profileImage email canPurchaseNewSubscriptionMessage': 'a',
      'cycleStartDate cycleEndDate billingStartDate billingEndDate': date,
      'isPremium isConsultComplete isSubscriptionActive canPurchaseNewSubscription': true,
      currentPackage: 'gold',
    }),
  ],
  ['a voucher', activationValidateData, { activationCodeDetail: { salesChannel: 'JD', status: 'a' }, packageDetail }],
  [
    'a redeemed voucher',
    applyCodeData,
    { activationDetail: { salesChannel: 'a', status: 'a' }, packageDetail, careMemberId: 1 },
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
