import { buildSettings } from '../../sandbox/build_settings'
import { beginScan } from '../features/menu_scan/scan_flow'
import { VelmorScanBloc } from '../features/menu_scan/velmor_scan_bloc'
import { phone } from '../platform/phone'
import { build, installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { showLanguage } from '../ui/texts'
import { careTable, lookUpPage, mainTable } from './routes'

beforeAll(async () => {
  installBuildSettings({ ...buildSettings(80, 'dna'), BASE_API_URL: 'https://member.example/api/' })
  await showLanguage('zh-HK')
})

test('the two tables have no route in common', () => {
  expect(Object.keys(mainTable).filter((name) => name in careTable)).toEqual([])
})

test.each<[string, object | undefined, string | null]>([
  ['/', undefined, 'splash_screen'],
  ['/marketplace/product', { productId: 12, productKey: 'premium' }, 'marketplace/product_page/12'],
  ['/marketplace/product', { productKey: 'premium' }, 'marketplace/product_page/premium'],
  ['/marketplace/coupon-page', { couponCode: 'SUMMER' }, 'marketplace/coupon_page/SUMMER'],
  ['/feed', undefined, 'feed_page/null'],
  ['/feed-comment', { id: 7 }, 'feed_page/7/comment'],
  ['/webview', undefined, 'webview_page/'],
  ['/view-report', { url: 'https://member.example/api/report/ABC/7/en?code=1' }, 'ABC_report_page'],
  ['/view-report', { url: 'https://member.example/api/report' }, 'null_report_page'],
  ['/switch-profile', { from: '/feed' }, 'login_page'],
  ['/care-landing-page', undefined, 'care_landing_page'],
  ['/care_landing_page', undefined, 'care_landing_page'],
  ['/care-select-package', undefined, 'quiz_start_page'],
  ['/marketplace/coupon-apply', { couponCode: 'SUMMER' }, 'marketplace/coupon_apply_page'],
  ['/marketplace/coupon-apply', undefined, null],
  ['/marketplace/checkout/discount-code', undefined, null],
  ['/Dashboard', undefined, null],
  ['/dashboard/', undefined, null],
  ['dashboard', undefined, null],
  ['__proto__', undefined, null],
  ['http://127.0.0.1:80/verify-account/code', undefined, 'error_page'],
  ['http://127.0.0.1:80/privacy', undefined, null],
])('%s with %j has the screen name %s', (name, values, screenName) => {
  expect(lookUpPage(name, values, 'outside')?.screenName).toBe(screenName)
})

test('accepts only declared arguments from outside, and converts their types', () => {
  const sent = { id: 7, viewOnly: true, notificationId: null, stranger: 1 }
  expect(lookUpPage('/feed', sent, 'outside')?.values).toEqual({ id: '7' })
  expect(lookUpPage('/dashboard', 'nonsense', 'outside')?.values).toEqual({ tab: 0 })
})

test.each<[string, unknown]>([
  ['/dashboard', { reqIndex: 'first' }],
  ['/dashboard', { reqIndex: 1.5 }],
  ['/feed', { notificationId: 'first' }],
  ['/care-consul-payment', {}],
  ['/marketplace/coupon-apply', { mpcId: 3 }],
  ['/marketplace/coupon-page', undefined],
  ['/sample-report', { title: 'Heart' }],
  ['/care-payment', { careMemberId: 1 }],
  ['/reset-password', { token: 'secret' }],
  ['/change-password', { currentPassword: 'secret' }],
  ['/confirm-email', { uri: 'https://member.example/verify-account/code' }],
])('rejects %s with %j from outside', (name, values) => {
  expect(() => lookUpPage(name, values, 'outside')).toThrow(name)
})

test.each([
  ['a guest', null, null, 'login_page'],
  ['a member without a kit', 'member-token', null, 'quiz_do_not_have_dna_page'],
  ['a member with a kit', 'member-token', 7, 'quiz_show_dna_result_page'],
])('the route of the DNA result opens the right page for %s', (_, token, kitId, screenName) => {
  Object.assign(userRepository, { token, kitId })
  expect(lookUpPage('/care/quiz-show-dna-result-page', {}, 'app')?.screenName).toBe(screenName)
  Object.assign(userRepository, { token: null, kitId: null })
})

test('opens the profile selection for members as a full-screen dialog', () => {
  Object.assign(userRepository, { token: 'member-token' })
  expect(lookUpPage('/switch-profile', {}, 'app')).toMatchObject({
    screenName: 'switch_profile_page',
    transition: 'fullScreenDialog',
  })
  Object.assign(userRepository, { token: null })
})

test.each([
  ['/privacy-policy', 'http://127.0.0.1:80/privacy', '私隱政策'],
  ['/term-of-use', 'http://127.0.0.1:80/terms-of-service', '服務條款'],
  ['/terms-of-service', 'http://127.0.0.1:80/terms-of-service', '服務條款'],
  ['/delete-account', 'https://member.example/api/users/request-delete-account/zh-HK', '刪除帳戶'],
  ['/manage-consent', 'https://member.example/api/users/account/consent/zh-HK', '管理同意事項'],
  ['/visit-store', 'http://127.0.0.1:80/shop', '網上商店'],
  ['/visit-store/shop', 'http://127.0.0.1:80/shop/shop/', '商店'],
  ['/visit-store/premium', 'http://127.0.0.1:80/shop/product/premium-dna-test/', 'Premium DNA 檢測'],
  ['/intro-dna', 'http://127.0.0.1:80/intro-mobile', '認識 DNA'],
  ['/care/payment-policy', 'https://member.example/api/care/payment-policy/zh-HK', '付款政策'],
  ['/care/my-prescription', 'https://member.example/api/care/prescription/zh/null', '我的處方'],
  ['/sample-report', 'https://member.example/api/sample-report/heart%2F1/zh-HK', '心臟'],
  ['/care-notification-settings', 'http://127.0.0.1:80/care/notification-settings', '心臟'],
])('%s opens %s', (name, url, title) => {
  const page = lookUpPage(name, { productKey: 'heart/1', title: '心臟' }, 'outside')
  expect(page?.values).toMatchObject({ url, title })
})

test('logs which report is opened', () => {
  const before = phone.events().length
  lookUpPage('/view-report', { url: 'https://member.example/api/report/ABC/7/en' }, 'app')?.onOpen?.()
  lookUpPage('/sample-report', { productKey: 'heart' }, 'app')?.onOpen?.()
  expect(phone.events().slice(before)).toMatchObject([
    { event: 'view_report', parameters: { product_key: 'ABC' } },
    { event: 'view_sample_report', parameters: { product_key: 'heart' } },
  ])
})

test('opens the support chat and the store outside the app', () => {
  const { LINE_URL, APP_STORE_URL, PLAY_STORE_URL, CARE_APP_STORE_URL } = build()
  const chat = lookUpPage('/contact-us', undefined, 'app')
  expect(chat?.values).toMatchObject({ url: LINE_URL })
  chat?.onOpen?.()
  expect(lookUpPage('/update-app', undefined, 'app')).toBeNull()
  phone.set({ platform: 'ios' })
  lookUpPage('/update-app', undefined, 'app')
  installBuildSettings(buildSettings(80, 'care'))
  lookUpPage('/update-app', undefined, 'app')
  expect(phone.opened()).toEqual([LINE_URL, PLAY_STORE_URL, APP_STORE_URL, CARE_APP_STORE_URL])
})

test('the screen name of the photo preview depends on whether the photo is from the camera', () => {
  beginScan(new VelmorScanBloc(), false)
  expect(lookUpPage('/preview-image', { isFromCamera: true }, 'app')?.screenName).toBe('preview_image_page')
  expect(lookUpPage('/preview-image', {}, 'outside')?.screenName).toBe('velmor_scan_preview_image_page')
})
