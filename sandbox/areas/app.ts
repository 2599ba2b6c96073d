/*
 * Answers the app's general calls about server status, feature switches, onboarding, languages,
 * sign-up data and a banner. The replies depend on `app`, a state in memory that starts with
 * everything enabled. `changes` can alter the status, the features and the onboarding from
 * outside, while the banner changes through the app's own calls when it is viewed or dismissed.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import { languages } from '../../src/core/language'
import { signUpCampaigns } from '../data/campaigns'
import { consentsIn, signUpConsents } from '../data/consents'
import { localized, textIn } from '../data/localized'
import { onboardingPages } from '../data/onboarding'
import { bodyOf, requestLanguage, success } from '../replies'
import { callerOf } from '../world/accounts'
import { change } from '../world/changes'
import { resettableState } from '../world/resettable_state'

/**
 * Each title is written in its own language. Chinese is split into a language code and a country
 * code, while the other two have no country.
 */
const languageChoices = [
  { title: 'ไทย', languageCode: 'th', countryCode: null },
  { title: 'English', languageCode: 'en', countryCode: null },
  { title: '繁體中文', languageCode: 'zh', countryCode: 'HK' },
]

/**
 * This list defines both the type of the status and the values that `changes` accepts.
 */
const serverStatuses = ['NORMAL', 'MAINTENANCE', 'INCIDENT', 'OUTAGE'] as const

interface Banner {
  readonly type: 'modal' | 'popup' | 'banner'
  /** Null until the app has shown the banner. */
  isDismissed: boolean | null
}

/**
 * A new name here is enabled at the start, appears in the features reply and can be changed
 * through `changes`.
 */
const featureNames = [
  'marketplace',
  'velmorScan',
  'coupon',
  'discountCoupon',
  'coinDisplay',
  'referral',
  'careCard',
] as const

const app = resettableState(() => ({
  serverStatus: 'NORMAL' as (typeof serverStatuses)[number],
  features: Object.fromEntries(featureNames.map((name) => [name, true])),
  isOnboardingEnabled: true,
  banner: { type: 'banner', isDismissed: null } as Banner,
}))

/**
 * The field may be null but must be present. These are plain entries rather than a schema, so that
 * other requests can spread them.
 */
const forProfile = { profileId: v.nullable(v.number()) }
const forBanner = { ...forProfile, appName: v.picklist(['dna', 'care']) }

export const calls = new Hono()
  .get('/status/', (c) => c.json({ status: app.serverStatus }))
  .post('/api/users/features', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object(forProfile))
    const features = Object.entries(app.features)
    return success(
      c,
      features.map(([featureName, isEnabled]) => ({ featureName, platform: 'all', isEnabled })),
    )
  })
  .get('/api/users/on-boarding', (c) => {
    // Any other header value, or none, selects the DNA pages.
    const pages = onboardingPages[c.req.header('app-name') === 'care' ? 'care' : 'dna']
    // When onboarding is off, the list is also empty, so the two fields can't contradict each
    // other.
    return success(c, { isEnabled: app.isOnboardingEnabled, pages: app.isOnboardingEnabled ? pages : [] })
  })
  .get('/api/campaign', (c) => {
    const language = requestLanguage(c)
    const campaigns = signUpCampaigns.map(({ id, key, name }) => {
      const imageUrl = `/cdn/campaigns/${key}.svg?language=${language}`
      return { id, name: textIn(language, name), isActive: true, imageUrl }
    })
    return success(c, campaigns)
  })
  .get('/api/consent/consents-register-account', (c) => success(c, consentsIn(requestLanguage(c), signUpConsents)))
  .post('/api/users/get-languages', async (c) => {
    await bodyOf(c, v.object(forProfile))
    return success(c, languageChoices)
  })
  .post('/api/users/switch-language', async (c) => {
    callerOf(c)
    // The language is validated but not stored.
    await bodyOf(c, v.object({ ...forProfile, language: v.picklist(languages) }))
    return success(c)
  })
  .post('/api/banners/getBanner', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object(forBanner))
    const { type, isDismissed } = app.banner
    const content = { type, ...bannerTexts, imageUrl: '/cdn/reports/covers/sleep.svg' }
    // The time is fixed, so that replies are the same in each run. It is null as long as the
    // banner has not been viewed.
    const lastViewedAt = isDismissed === null ? null : '2024-12-02T09:05:00.000Z'
    return success(c, { id: BANNER_ID, content, isDismissed, lastViewedAt })
  })
  .post('/api/banners/onViewed', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ ...forBanner, bannerId: v.literal(BANNER_ID) }))
    // Changes null to false and nothing else, so viewing a banner again after it was dismissed
    // keeps it dismissed.
    app.banner.isDismissed ??= false
    return success(c)
  })
  .post('/api/banners/onDismissed', async (c) => {
    callerOf(c)
    const dismissal = v.object({ ...forBanner, bannerId: v.literal(BANNER_ID), isDismissed: v.boolean() })
    const { isDismissed } = await bodyOf(c, dismissal)
    app.banner.isDismissed = isDismissed
    return success(c)
  })

export const changes = {
  serverStatus: change(v.picklist(serverStatuses), (status) => {
    app.serverStatus = status
  }),
  features: change(v.partial(v.strictObject(v.entriesFromList(featureNames, v.boolean()))), (features) => {
    // Names that the change leaves out keep their value: { coupon: false } turns off one feature
    // and leaves the other six as they were. The strict schema refuses unknown names.
    Object.assign(app.features, features)
  }),
  isOnboardingEnabled: change(v.boolean(), (isEnabled) => {
    app.isOnboardingEnabled = isEnabled
  }),
}

/**
 * The handlers above read this constant when a request arrives. Code that runs while the module
 * loads must not use it before this line.
 */
const BANNER_ID = 31
const bannerTexts = {
  title: localized('New: sleep report', 'ใหม่! รายงานการนอน', '全新睡眠報告'),
  description: localized(
    'See how your genes shape your nights.',
    'ดูว่ายีนของคุณมีผลต่อการนอนอย่างไร',
    '看看基因如何影響你的睡眠。',
  ),
}
