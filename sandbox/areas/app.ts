import { Hono } from 'hono'
import * as v from 'valibot'
import { signUpConsents } from '../data/consents'
import { localized } from '../data/localized'
import { onboardingPages } from '../data/onboarding'
import { type Area, bodyOf, callerOf, success } from '../replies'

const languages = [
  { title: 'ไทย', languageCode: 'th', countryCode: null },
  { title: 'English', languageCode: 'en', countryCode: null },
  { title: '繁體中文', languageCode: 'zh', countryCode: 'HK' },
]

const campaigns = [
  { id: 11, name: 'Welcome gift for new members', isActive: true, imageUrl: '/cdn/campaigns/welcome.svg' },
  { id: 12, name: 'Bring a friend', isActive: true, imageUrl: '/cdn/campaigns/friends.svg' },
]

const forProfile = { profileId: v.nullable(v.number()) }
const forBanner = { ...forProfile, appName: v.picklist(['dna', 'care']) }

/** What belongs to no feature: the state of the servers, switches, languages, banner, sign-up campaigns and consents. */
export const appArea: Area = (world) =>
  new Hono()
    .get('/status/', (c) => c.json({ status: world.serverStatus }))
    .post('/api/users/features', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object(forProfile))
      const features = Object.entries(world.features)
      return success(
        c,
        features.map(([featureName, isEnabled]) => ({ featureName, platform: 'app', isEnabled })),
      )
    })
    .get('/api/users/on-boarding', (c) =>
      success(c, { isEnabled: world.isOnboardingEnabled, pages: world.isOnboardingEnabled ? onboardingPages : [] }),
    )
    .get('/api/campaign', (c) => success(c, campaigns))
    .get('/api/consent/consents-register-account', (c) => success(c, signUpConsents))
    .post('/api/users/get-languages', async (c) => {
      await bodyOf(c, v.object(forProfile))
      return success(c, languages)
    })
    .post('/api/users/switch-language', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object({ ...forProfile, language: v.picklist(['en', 'th', 'zh-HK']) }))
      return success(c)
    })
    .post('/api/banners/getBanner', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object(forBanner))
      if (!world.banner) return success(c)
      const { type, isDismissed, lastViewedAt } = world.banner
      return success(c, { id: BANNER_ID, content: { type, ...bannerTexts }, isDismissed, lastViewedAt })
    })
    .post('/api/banners/onViewed', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object({ ...forBanner, bannerId: v.literal(BANNER_ID) }))
      if (world.banner) world.banner.lastViewedAt = new Date().toISOString()
      return success(c)
    })
    .post('/api/banners/onDismissed', async (c) => {
      callerOf(world, c)
      const dismissal = v.object({ ...forBanner, bannerId: v.literal(BANNER_ID), isDismissed: v.boolean() })
      const { isDismissed } = await bodyOf(c, dismissal)
      if (world.banner) world.banner.isDismissed = isDismissed
      return success(c)
    })

const BANNER_ID = 31
const bannerTexts = {
  title: localized('New: sleep report', 'ใหม่! รายงานการนอน', '全新睡眠報告'),
  description: localized(
    'See how your genes shape your nights.',
    'ดูว่ายีนของคุณมีผลต่อการนอนอย่างไร',
    '看看基因如何影響你的睡眠。',
  ),
  imageUrl: '/cdn/banners/sleep.svg',
}
