import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { Kit } from '../data/kits'
import { type Localized, textIn } from '../data/localized'
import { reportGroups } from '../data/reports'
import { bodyOf, RefusedCall, success } from '../replies'
import { callerOf, memberOf } from '../world/accounts'
import { kitWith } from '../world/kits'
import { familyOf, ownProfile } from '../world/profiles'

/** The DNA reports, and the payment that opens the premium ones. */
export const calls = new Hono()
  .post('/api/report', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
    return success(c, reportsFor(c, kitWith(ownProfile(memberOf(c), profileId).kitCode)))
  })
  .post('/api/guest/report', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ uuid: v.string() }))
    return success(c, reportsFor(c))
  })
  .get('/api/report/:kitCode{VD\\w+}/:productKey', (c) => {
    const member = memberOf(c)
    const { kitCode, productKey } = c.req.param()
    const isOwn = familyOf(member).some((profile) => profile.kitCode === kitCode)
    const reports = reportsFor(c, isOwn ? kitWith(kitCode) : undefined).flatMap((group) => group.reports)
    const report = reports.find(({ Product }) => Product.key === productKey)
    if (!isOwn || !report) throw new RefusedCall('REPORT_NOT_FOUND', 'This report does not exist.')
    return success(c, report)
  })
  .get('/api/payment/upgrade-package-status', (c) => {
    memberOf(c)
    return success(c, kitWith(c.req.header('kit-code'))?.isPremium ? 'UPGRADED' : false)
  })
  .get('/api/payment/upgrade-package-isView', (c) => {
    memberOf(c)
    return success(c)
  })

/** Without a kit every report is locked. */
function reportsFor(c: Context, kit?: Kit) {
  const language = c.req.query('language') ?? c.req.header('language')
  const say = (text: Localized) => textIn(language, text)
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
