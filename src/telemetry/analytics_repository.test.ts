import { buildSettings } from '../../sandbox/build_settings'
import { getDateWithoutTime } from '../core/date_format'
import { plusDays } from '../core/server_date'
import { analyticsService } from '../platform/analytics_service'
import { phone } from '../platform/phone'
import { installBuildSettings } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { type AnalyticsInputModel, analyticsRepository as analytics } from './analytics_repository'

const kit = { item_id: 'dna-kit', item_name: 'DNA kit', price: 4900, quantity: 1 }
const cart = { value: 60, currency: 'SGD', items: [kit] }
const profile: AnalyticsInputModel = {
  birthDate: null,
  profileGender: 'female',
  biologicalSex: 'female',
  bloodGroup: 'O',
  weight: 52.5,
  height: null,
  kitPackageName: 'Premium',
  hasKit: 'true',
}

beforeAll(() => {
  installBuildSettings(buildSettings(1, 'dna'))
})

async function eventsDuring(work: () => Promise<void>) {
  const before = phone.events().length
  await work()
  return phone.events().slice(before)
}

test.each<[string, object, () => Promise<void>]>([
  ['logout', {}, () => analytics.logLogoutEvent()],
  ['onboarding_page_1_loaded', {}, () => analytics.logOnboardingPageLoaded(1)],
  ['video_played', { feed_id: '7', feed_type: 'video' }, () => analytics.logVideoPlayed('7', 'video')],
  ['apply_discount', { couponCode: 'NEW10', value: 10 }, () => analytics.logApplyDiscountEvent('NEW10', 10)],
  ['sign_up', { method: 'default' }, () => analytics.logSignUpEvent()],
  ['view_cart', { currency: 'THB', value: 60, items: [kit] }, () => analytics.logViewCartEvent([kit], 60)],
  ['begin_checkout', cart, () => analytics.logBeginCheckoutEvent(cart)],
  [
    'add_payment_info',
    { ...cart, payment_type: 'Installment' },
    () => analytics.logAddPaymentInfoEvent(cart, 'Installment'),
  ],
])('sends %s with %j', async (event, parameters, log) => {
  expect(await eventsDuring(log)).toEqual([{ event, parameters }])
})

test.each([
  ['https://meet.example/room/fWq83Lx2a?name=Ann', 'https://meet.example/room/*'],
  ['https://meet.example/j/98765432101', 'https://meet.example/j/*'],
  [
    'https://shop.example/th/%E0%B8%A5%E0%B8%94/mid-year-sale50/2027.html#a',
    'https://shop.example/th/%E0%B8%A5%E0%B8%94/mid-year-sale50/2027.html',
  ],
  ['https://shop.example/songkran2027/ลดราคา/kit4711', 'https://shop.example/songkran2027/ลดราคา/*'],
  ['http://ann:secret@127.0.0.1:1/product/kit?code=1#token=1', 'http://127.0.0.1:1/product/kit'],
  ['http://127.0.0.1:1/report/kit/VD123/ann@velmor.example', 'http://127.0.0.1:1/report/kit/*/*'],
  ['tel:021234567', 'tel:'],
  ['mailto:ann@velmor.example', 'mailto:'],
])('after %s was opened, sends only %s', async (link, url) => {
  expect(await eventsDuring(() => analytics.logLaunchUrlEvent(link))).toEqual([
    { event: 'launch_url', parameters: { url } },
  ])
})

test.each([
  ['webview_page/http://127.0.0.1:1/kits/VD123?code=1', 'webview_page/http://127.0.0.1:1/kits/*'],
  ['webview_page/https://shop.example/SUMMER/7#ann', 'webview_page/https://shop.example/SUMMER/7'],
  ['marketplace/coupon_page/SUMMER', 'marketplace/coupon_page/SUMMER'],
])('reports the screen %s as %s', async (name, screen) => {
  expect(await eventsDuring(() => analytics.logScreenView(name))).toEqual([{ screen }])
})

test('also reports purchases to the advertising service, and adds the coupon to the purchase event', async () => {
  const order = { ...cart, shipping: 5, transaction_id: 'T1' }
  expect(await eventsDuring(() => analytics.logPurchaseEvent(cart, 5, 'T1'))).toEqual([
    { advertising: 'purchase', parameters: { value: 60, currency: 'SGD' } },
    { event: 'purchase', parameters: order },
  ])
  expect(await eventsDuring(() => analytics.logPurchaseEvent(cart, 5, 'T1', 'NEW10'))).toContainEqual({
    event: 'purchase',
    parameters: { ...order, coupon: 'NEW10' },
  })
})

test.each([
  [true, { biological_sex: 'female', blood_group: 'O', weight: '52.5', height: 'null' }],
  [false, { biological_sex: null, blood_group: null, weight: null, height: null }],
])('when tracking is allowed: %s, sends the body data %j after the registration of a kit', async (isTracking, body) => {
  userRepository.isTracking = isTracking
  const events = await eventsDuring(() => analytics.logRegisterKitEvent(profile))
  expect(events.slice(0, -1)).toEqual(
    Object.entries({
      profile_gender: 'female',
      profile_age: 'null',
      biological_sex: body.biological_sex,
      blood_group: body.blood_group,
      weight: body.weight,
      height: body.height,
      kit_package_name: 'Premium',
      has_kit: 'true',
      is_guest: 'false',
    }).map(([property, value]) => ({ property, value })),
  )
  expect(events.at(-1)).toEqual({ event: 'register_kit', parameters: { kit_package_name: 'Premium' } })
})

test.each([
  [364, '0'],
  [365, '1'],
  [730, '2'],
])('%i days after the birth date, sends the age %s', async (days, age) => {
  const birthDate = plusDays(getDateWithoutTime(), -days)
  const events = await eventsDuring(() => analytics.setUserProperty({ ...profile, birthDate }))
  expect(events).toContainEqual({ property: 'profile_age', value: age })
})

test('ignores errors of the analytics service', async () => {
  jest.spyOn(analyticsService, 'logEvent').mockRejectedValueOnce(new Error('analytics is not set up'))
  await expect(analytics.logLogoutEvent()).resolves.toBeUndefined()
})
