import { initLogger } from '../core/console_log'
import { getDateWithoutTime } from '../core/date_format'
import type { Language } from '../core/language'
import { daysBetween, type ServerDate } from '../core/server_date'
import { type AnalyticsParameters, analyticsService } from '../platform/analytics_service'
import { userRepository } from '../session/user_repository'
import { removeCodes } from './redact_url'

export interface AnalyticsInputModel {
  readonly birthDate: ServerDate | null
  readonly profileGender: string | null
  readonly biologicalSex: string | null
  readonly bloodGroup: string | null
  readonly weight: number | null
  readonly height: number | null
  readonly kitPackageName: string | null
  readonly hasKit: 'true' | 'false' | null
}

export interface AnalyticsItem {
  readonly item_id: string
  readonly item_name: string
  readonly price: number
  readonly quantity: number
  readonly currency?: string
}

export interface AnalyticsEventMarketplaceInput {
  readonly value: number
  readonly currency: string
  readonly items: readonly AnalyticsItem[]
}

const userProperties = [
  'member_id',
  'is_guest',
  'profile_gender',
  'profile_age',
  'biological_sex',
  'blood_group',
  'weight',
  'height',
  'kit_package_name',
  'has_kit',
] as const
type UserProperties = { readonly [Name in (typeof userProperties)[number]]?: string | null }

const log = initLogger('AnalyticsRepository')

/** The methods never reject, so callers need no `await`. */
export const analyticsRepository = {
  logEvent,

  /** Removes personal data from the name. For example, the names of web pages end with their URL. */
  logScreenView(name: string): Promise<void> {
    const redacted = name
      .replace(/^(webview_page\/)(.*)/s, (_, page, url) => page + removeCodes(url))
      .replace(/[?#].*/s, '')
    return ignoreErrors(() => analyticsService.logScreenView(redacted))
  },

  logOnboardingSkipButtonPressed: event('onboarding_skip_button_pressed'),
  logOnboardingPreviousButtonPressed: event('onboarding_previous_button_pressed'),
  logOnboardingNextButtonPressed: event('onboarding_next_button_pressed'),
  logOnboardingCompleted: event('onboarding_completed'),
  logUpgradePremiumEvent: event('upgrade_premium'),
  logContactSupportEvent: event('contact_support'),
  logUpdateProfileImageEvent: event('update_profile_image'),
  logLogoutEvent: event('logout'),
  logCheckForUpdatesEvent: event('check_for_updates'),
  logChangeLanguageEvent: event<[language: Language | 'zh_HK']>('change_language', 'language'),

  logViewReportEvent: event<[productKey: string]>('view_report', 'product_key'),
  logViewSampleReportEvent: event<[productKey: string]>('view_sample_report', 'product_key'),
  logGoPremiumEvent: event<[source: string]>('go_premium', 'source'),
  logDownloadReportSummaryEvent: event<[kitPackageName: string]>('download_report_summary', 'kit_package_name'),

  logViewFeedEvent: event<[feedId: string, feedType: string]>('view_feed', 'feed_id', 'feed_type'),
  logVideoPlayed: event<[feedId: string, feedType: string]>('video_played', 'feed_id', 'feed_type'),
  logLikeFeedEvent: event<[feedId: string]>('like_feed', 'feed_id'),
  logLoadMoreNewsFeedEvent: event<[page: number]>('load_more_newsfeed', 'page'),
  logReadNotificationEvent: event<[notificationId: string]>('read_notification', 'notification_id'),
  logOpenMyQRCodeEvent: event('open_my_qr_code'),

  logViewAllCouponsEvent: event('view_all_coupons'),
  logViewMyCouponsEvent: event('view_my_coupons'),
  logViewScanCouponEvent: event('view_scan_coupon'),
  logViewHistoryCouponsEvent: event('view_history_coupons'),
  logViewSelectDiscountPageEvent: event('view_select_discount_page'),
  logSelectDiscountPageTapScanQRCodeEvent: event('select_discount_page_tap_scan_qr_code'),
  logApplyDiscountEvent: event<[couponCode: string, value: number]>('apply_discount', 'couponCode', 'value'),
  logRemoveDiscountEvent: couponEvent('remove_discount'),
  logCouponScannedEvent: couponEvent('coupon_scanned'),
  logViewCoupon: couponEvent('view_coupon'),
  logViewDiscountCouponEvent: couponEvent('view_discount_coupon'),
  logCouponClaimedEvent: couponEvent('coupon_claimed'),
  logCouponRedeemedEvent: couponEvent('coupon_redeemed'),
  logCouponShowQRCodeEvent: couponEvent('coupon_show_qr_code'),
  logDiscountCouponUsedEvent: couponEvent('discount_coupon_used'),
  logCouponCompletedEvent: couponEvent('coupon_completed'),
  logSelectDiscountPageManualInputEvent: couponEvent('select_discount_page_manual_input'),
  logSelectDiscountPageScanInputEvent: couponEvent('select_discount_page_scan_input'),
  logSelectDiscountPageTapConfirmEvent: couponEvent('select_discount_page_tap_confirm'),
  logSelectDiscountPageTapViewDetailsEvent: couponEvent('select_discount_page_tap_view_details'),

  logRemoveFromCartEvent: shopEvent('remove_from_cart'),
  logBeginCheckoutEvent: shopEvent('begin_checkout'),
  logAddShippingInfoEvent: shopEvent('add_shipping_info'),

  logRegisterProfileEvent: event<[profileId: number]>('register_profile', 'profileId'),

  logOnboardingPageLoaded: (page: number) => logEvent(`onboarding_page_${page}_loaded`),

  logLaunchUrlEvent: (url: string) => logEvent('launch_url', { url: removeCodes(url) }),

  async logUserLoginEvent(memberId: number): Promise<void> {
    await setUserProperties({ member_id: String(memberId), is_guest: 'false' })
    await logEvent('login')
  },

  async clearUser(): Promise<void> {
    const emptyProperties = Object.fromEntries(userProperties.map((name) => [name, null]))
    await Promise.all([ignoreErrors(() => analyticsService.setUserId(null)), setUserProperties(emptyProperties)])
  },

  async logSelectProfileEvent(profileId: number): Promise<void> {
    await ignoreErrors(() => analyticsService.setUserId(String(profileId)))
    await logEvent('select_profile')
  },

  async logCreateGuestAccount(): Promise<void> {
    await setUserProperties({ is_guest: 'true' })
    await logEvent('create_guest_account')
  },

  setUserProperty,

  async logProfileUpdatedEvent(profile: AnalyticsInputModel): Promise<void> {
    await setUserProperty(profile)
    await logEvent('profile_updated')
  },

  async logRegisterKitEvent(profile: AnalyticsInputModel): Promise<void> {
    await setUserProperty(profile)
    await logEvent('register_kit', { kit_package_name: profile.kitPackageName })
  },

  logSignUpEvent: (method?: string | null) => logEvent('sign_up', { method: method ?? 'default' }),

  logCampaignDetails: (campaign: string) =>
    logEvent('campaign_details', { source: 'sign_up', medium: 'app', campaign }),

  logViewItemEvent: (item: AnalyticsItem, value: number) =>
    logEvent('view_item', { currency: 'THB', value, items: [item] }),

  logViewCartEvent: (items: readonly AnalyticsItem[], value: number) =>
    logEvent('view_cart', { currency: 'THB', value, items }),

  async logAddToCartEvent({ items, value, currency }: AnalyticsEventMarketplaceInput): Promise<void> {
    void ignoreErrors(() => analyticsService.advertiseAddToCart(items[0]?.item_id ?? '', currency, value))
    await logEvent('add_to_cart', { items, value, currency })
  },

  /** `detail` only appears in the console log. It is not sent. */
  logAddPaymentInfoEvent(
    { currency, value, items }: AnalyticsEventMarketplaceInput,
    payment: 'Credit Card' | 'Installment',
    detail?: string | null,
  ): Promise<void> {
    log.info(`add_payment_info of ${detail ?? 'an unknown bank'}`)
    return logEvent('add_payment_info', { currency, payment_type: payment, value, items })
  },

  async logPurchaseEvent(
    { currency, value, items }: AnalyticsEventMarketplaceInput,
    shipping: number,
    transactionId: string,
    coupon?: string | null,
  ): Promise<void> {
    void ignoreErrors(() => analyticsService.advertisePurchase(value, currency))
    const order = { currency, value, items, shipping, transaction_id: transactionId }
    await logEvent('purchase', coupon ? { ...order, coupon } : order)
  },
}

async function logEvent(name: string, parameters: AnalyticsParameters = {}): Promise<void> {
  log.info(`${name} ${JSON.stringify(parameters)}`)
  await ignoreErrors(() => analyticsService.logEvent(name, parameters))
}

/** Example: `event('search', 'text')('vitamins')` logs the event "search" with the parameter `text: 'vitamins'`. */
function event<Values extends readonly (string | number)[] = []>(
  name: string,
  ...parameters: { [Index in keyof Values]: string }
): (...values: Values) => Promise<void> {
  return (...values) =>
    logEvent(name, Object.fromEntries(parameters.map((parameter, index) => [parameter, values[index]])))
}

function couponEvent(name: string) {
  return event<[couponCode: string]>(name, 'couponCode')
}

function shopEvent(name: string) {
  return ({ currency, value, items }: AnalyticsEventMarketplaceInput) => logEvent(name, { currency, value, items })
}

function setUserProperty(profile: AnalyticsInputModel): Promise<void> {
  const ifTrackingAllowed = (value: string | null) => (userRepository.isTracking ? value : null)
  return setUserProperties({
    profile_gender: profile.profileGender,
    profile_age: String(profile.birthDate && yearsSince(profile.birthDate)),
    biological_sex: ifTrackingAllowed(profile.biologicalSex),
    blood_group: ifTrackingAllowed(profile.bloodGroup),
    weight: ifTrackingAllowed(String(profile.weight)),
    height: ifTrackingAllowed(String(profile.height)),
    kit_package_name: profile.kitPackageName,
    has_kit: profile.hasKit,
    is_guest: 'false',
  })
}

async function setUserProperties(properties: UserProperties): Promise<void> {
  log.info(`user properties ${JSON.stringify(properties)}`)
  // Start all calls now. A late call could overwrite the data of the next user.
  const changes = Object.entries(properties).map(([name, value]) =>
    ignoreErrors(() => analyticsService.setUserProperty(name, value)),
  )
  await Promise.all(changes)
}

async function ignoreErrors(send: () => void | Promise<void>): Promise<void> {
  try {
    await send()
  } catch (error) {
    log.warning(`not sent: ${error}`)
  }
}

/** The company's analytics count years of 365 days, so the age changes some days before the birthday. */
function yearsSince(date: ServerDate): number {
  return Math.floor(daysBetween(date, getDateWithoutTime()) / 365)
}
