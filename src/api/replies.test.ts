import { useSandbox } from '../../sandbox/test_helpers'
import type { Language } from '../core/language'
import { dayText } from '../core/server_date'
import { phone } from '../platform/phone'
import { account, ageOf } from './accounts/account'
import { AccountRepository, isEmailTaken } from './accounts/account_repository'
import { ApiError } from './api_error'
import { isFeatureEnabled } from './app/app_feature'
import { AppRepository } from './app/app_repository'
import { bannerData } from './app/banner'
import { languageTag } from './app/language'
import { CareRepository } from './care/care_repository'
import { CareExplanationRepository } from './care/explanation_repository'
import { carePackageData } from './care/package_catalog'
import { careQuizData } from './care/quiz'
import { ReportRepository } from './dna/report_repository'
import { type Field, listOf } from './fields'
import { Refusal } from './load_and_send'
import { fromLanguageCode, localized } from './localized_text'
import { LocationRepository } from './locations/location_repository'
import { getProvinceName, shippingAddressData } from './locations/thai_addresses'
import { pagination } from './pagination'
import { OmiseRepository } from './payments/omise_repository'
import { readBody } from './reply'

const sandbox = useSandbox()
const respondWith = (body: unknown) => sandbox.addFaults({ path: '/', body, times: 1 })

const location = {
  key: 'TH',
  location_name: 'Thailand',
  languages: [],
  country_codes: ['TH'],
}

test('reads an account, and uses defaults for an empty one', () => {
  const read = readBody(account)
  const member = read({ carePackage: 'Silver', birthDate: '1990-03-05', coinAmount: 120.5, partnerIds: [3], other: 1 })
  expect(member).toMatchObject({ carePackage: 'silver', coinAmount: 120.5, partnerIds: [3], kitId: null })
  expect(member.birthDate && dayText(member.birthDate)).toBe('1990-03-05')

  const empty = read({})
  expect(Object.entries(empty).filter(([, value]) => value !== null)).toEqual([
    ['ethnicity', []],
    ['isMainKit', false],
    ['isPremium', false],
    ['canUpgradePackage', false],
    ['partnerIds', []],
    ['isQuizDone', false],
    ['isEmailVerified', false],
  ])
  expect(ageOf(empty.birthDate)).toBe(0)
})

test.each<[string, Field, unknown]>([
  ['an account with an invalid birth date', account, { birthDate: '5 March 1990' }],
  ['an account with a text as its ID', account, { profileId: '7' }],
  ['a text as a page number', pagination, { page: '2' }],
  ['a price with a fraction', listOf(carePackageData), [{ cycle: [{ price: 1990.5 }] }]],
  ['a quiz with an unknown action', careQuizData, { questions: [{ userAction: 'submit' }] }],
])('rejects %s', (_, field, body) => {
  expect(() => readBody(field)(body)).toThrow()
})

test.each([
  [[{}, { profileId: 'secret' }], 'data.1.profileId: not number'],
  [[{ profileId: 1.5 }], 'data.0.profileId: not a whole number'],
  [['secret'], 'data.0: not an object'],
])('for the invalid accounts %j, the error only contains "%s"', async (data, message) => {
  respondWith({ status: 'success', data })
  await expect(new AccountRepository().getProfiles()).rejects.toMatchObject({ kind: 'format', message })
  expect(phone.crashReports.at(-1)).toMatchObject({
    error: expect.stringContaining(message),
    stackTrace: expect.stringContaining('AccountRepository.getProfiles'),
  })
})

test.each([
  [{ EN: 'Hi', en: 'hi', TH: 'สวัสดี', 'zh-HK': '你好' }, ['Hi', 'สวัสดี', '你好', '你好']],
  [{ th: 'สวัสดี' }, ['สวัสดี', 'สวัสดี', 'สวัสดี', 'สวัสดี']],
  [{ EN: 'Hi', TH: '' }, ['Hi', '', 'Hi', 'Hi']],
  [{}, ['', '', '', '']],
])('selects the right language of %j', (body, shown) => {
  const texts = readBody(localized)(body)
  const tags = ['en', 'th', 'zh-HK', 'zh_HK'] as const
  expect(tags.map((tag) => fromLanguageCode(texts, tag))).toEqual(shown)
})

test('treats an unknown or missing server status as normal', async () => {
  const statusOf = async (body: unknown) => {
    respondWith(body)
    return new AppRepository().getStatus()
  }
  expect(await statusOf({ status: 'maintenance' })).toBe('MAINTENANCE')
  expect(await statusOf({ status: 'sleepy' })).toBe('NORMAL')
  expect(await statusOf({})).toBe('NORMAL')
  await expect(statusOf({ status: 1 })).rejects.toThrow()
})

test('reads features, banners and languages', () => {
  const coupon = { featureName: 'discountCoupon', platform: null }
  expect(
    isFeatureEnabled(
      [
        { ...coupon, isEnabled: false },
        { ...coupon, isEnabled: true },
      ],
      'discountCoupon',
    ),
  ).toBe(false)
  expect(isFeatureEnabled([{ ...coupon, isEnabled: true }], 'coupon')).toBe(false)

  expect(readBody(bannerData)({ content: { type: 'Banner' } }).content?.type).toBe('banner')

  expect(languageTag({ title: null, languageCode: 'zh', countryCode: 'HK' })).toBe('zh-HK')
  expect(languageTag({ title: null, languageCode: null, countryCode: 'HK' })).toBe('en')
})

test.each([
  [{ message: 'Email already exists' }, true],
  [{ message: 'มีบัญชีที่ใช้อีเมลนี้แล้ว', code: 'EMAIL_ALREADY_EXISTS' }, true],
  [{ message: 'Invalid email', code: 'INVALID_EMAIL' }, false],
])('recognizes a taken email address in the refusal %j', (body, isTaken) => {
  expect(isEmailTaken(new Refusal(body))).toBe(isTaken)
  expect(isEmailTaken(new ApiError('status', 'HTTP 409', 409, body))).toBe(isTaken)
})

test.each<[string, () => Promise<{ isSuccess: boolean }>, data: object | null]>([
  ['the features', () => new AppRepository().getFeatures(7), []],
  ['the key for card payments', () => new OmiseRepository().getOmisePublicKey('scan-10'), null],
  ['the request for a summary', () => new ReportRepository().requestSummaryPDF('K1', 'en'), null],
  ['whether the consultation is paid', () => new CareRepository().getPreConsultPaymentStatus(7), { status: false }],
])('accepts a reply without a status to %s', async (_, request, data) => {
  respondWith({ message: 'Done', data })
  expect(await request()).toMatchObject({ isSuccess: true })
  respondWith({ status: 'error', data })
  expect(await request()).toMatchObject({ isSuccess: false })
})

test('treats an upload without a URL in the reply as failed', async () => {
  const upload = () => new AccountRepository().uploadProfileImage(7, { uri: 'data:,abc', name: 'me.png' })
  respondWith({ link: 'https://cdn/me.png' })
  expect(await upload()).toMatchObject({ isSuccess: true, data: 'https://cdn/me.png' })
  respondWith({ status: 'success', message: 'Too large' })
  expect(await upload()).toMatchObject({ isSuccess: false, data: null, message: 'Too large' })
})

test('reads a new member token from the reply to a push registration', async () => {
  respondWith({ status: 'success', message: 'Renewed', token: 'new', data: { fcmToken: 'f' } })
  const reply = await new AccountRepository().registerFcm({ fcmToken: 'f', appVersion: '1', deviceInfo: 'x' })
  expect(reply).toMatchObject({ message: 'Renewed', token: 'new', data: { fcmToken: 'f' } })
})

test('ignores the data in the reply to a profile update', async () => {
  respondWith({ status: 'success', data: { memberId: 'unreadable' } })
  const reply = await new AccountRepository().updateProfileImage({ memberId: 1, profileId: 7, profileImage: null })
  expect(reply).toMatchObject({ isSuccess: true, data: null })
})

test('accepts a reply without a region, but rejects an incomplete region', async () => {
  const locations = new LocationRepository()
  respondWith({ status: 'success', data: location })
  expect((await locations.getLocation()).data).toMatchObject({ locationName: 'Thailand', countryCodes: ['TH'] })
  respondWith({ status: 'success' })
  expect((await locations.getLocation()).data).toBeNull()
  respondWith({ status: 'success' })
  expect((await locations.getCountries()).data).toBeNull()
  respondWith({ status: 'success' })
  await expect(locations.getAllLocations()).rejects.toThrow()
  respondWith({ status: 'success', data: [{ ...location, languages: null }] })
  await expect(locations.getAllLocations()).rejects.toThrow()
})

test('uses the Thai or the English name of a province if the other one is missing', () => {
  const { provinces } = readBody(shippingAddressData)({
    provinces: [{ PROVINCE_ID: 1, PROVINCE_NAME: 'กระบี่', PROVINCE_NAME_EN: 'Krabi' }, { PROVINCE_NAME: 'ตราด' }, {}],
  })
  const namesIn = (language: Language) => provinces.map((province) => getProvinceName(province, language))
  expect(namesIn('th')).toEqual(['กระบี่', 'ตราด', ''])
  expect(namesIn('zh-HK')).toEqual(['Krabi', 'ตราด', ''])
})

test('reads the payment texts of the Care explanation in each language', async () => {
  respondWith({
    status: 'success',
    data: {
      cycle: 30,
      explanation: { cycle: { title: { 'zh-HK': '週期' } }, payment: { 'zh-HK': { first: '一', second: '二' } } },
    },
  })
  const { data } = await new CareExplanationRepository().getCareExplanation()
  expect(data).toMatchObject({
    cycle: 30,
    explanation: { cycle: { title: { hk: '週期' }, description: null }, payment: { en: null, hk: { second: '二' } } },
  })
})
