import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { Localized } from '../data/localized'
import { reportGroups } from '../data/reports'
import { type Area, bodyOf, callerOf, memberOf, Refusal, success } from '../replies'
import type { Kit } from '../world'
import { ownProfile } from './profiles'

/** The DNA reports, and the payment that opens the premium ones. */
export const reportArea: Area = (world) => {
  const kitOf = (kitCode: string | null | undefined) => world.kits.find((kit) => kit.kitCode === kitCode)
  return new Hono()
    .post('/api/report', async (c) => {
      const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
      return success(c, reportsFor(c, kitOf(ownProfile(world, memberOf(world, c), profileId).kitCode)))
    })
    .post('/api/guest/report', async (c) => {
      callerOf(world, c)
      await bodyOf(c, v.object({ uuid: v.string() }))
      return success(c, reportsFor(c))
    })
    .get('/api/report/:kitCode{VD\\w+}/:productKey', (c) => {
      const { memberId } = memberOf(world, c)
      const { kitCode, productKey } = c.req.param()
      const isOwn = world.profiles.some((profile) => profile.memberId === memberId && profile.kitCode === kitCode)
      const reports = reportsFor(c, isOwn ? kitOf(kitCode) : undefined).flatMap((group) => group.reports)
      const report = reports.find(({ Product }) => Product.key === productKey)
      if (!isOwn || !report) throw new Refusal('REPORT_NOT_FOUND', 'This report does not exist.')
      return success(c, report)
    })
    .get('/api/payment/upgrade-package-status', (c) => {
      memberOf(world, c)
      return success(c, kitOf(c.req.header('kit-code'))?.isPremium ? 'UPGRADED' : false)
    })
    .get('/api/payment/upgrade-package-isView', (c) => {
      memberOf(world, c)
      return success(c)
    })
}

/** Without a kit every report is locked. */
function reportsFor(c: Context, kit?: Kit) {
  const language = c.req.query('language') ?? c.req.header('language')
  const say = ({ EN, TH, zh_HK }: Localized) => (language === 'th' ? TH : language === 'zh-HK' ? zh_HK : EN)
  return reportGroups.map(({ groupName, products }) => ({
    groupName: say(groupName),
    reports: products.map(({ id, key, name, isPremium, hasSample }) => {
      const isOpen = kit?.status === 'READY' && (kit.isPremium || !isPremium)
      return {
        status: isOpen ? 'VIEW_REPORT' : 'INITIAL',
        Product: { id, key, name: say(name), isNew: key === 'sleep' },
        kitId: kit?.kitId ?? null,
        kitCode: kit?.kitCode ?? null,
        coverImage: `/cdn/reports/covers/${key}.svg`,
        badge: isPremium ? { background: '/cdn/badges/premium.svg', text: 'Premium', disabled: false } : null,
        hasSample,
      }
    }),
  }))
}
