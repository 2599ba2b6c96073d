import { type Context, Hono } from 'hono'
import * as v from 'valibot'
import type { Kit } from '../data/kits'
import { textIn } from '../data/localized'
import type { Profile } from '../data/people'
import { reportGroups } from '../data/reports'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { callerOf, memberOf, ownerOf } from '../world/accounts'
import { kitWith } from '../world/kits'
import { familyOf, ownProfile } from '../world/profiles'

export const calls = new Hono()
  .post('/api/report', async (c) => {
    const { profileId } = await bodyOf(c, v.object({ profileId: v.number() }))
    const member = memberOf(c)
    const { kitCode } = ownProfile(member, profileId)
    const hasFamilyKits = familyOf(member).some((profile) => profile.kitCode !== null)
    if (kitCode === null && hasFamilyKits) throw new RefusedCall('KIT_NOT_FOUND', 'This profile has no kit.')
    return success(c, reportsFor(c, kitWith(kitCode)))
  })
  .post('/api/guest/report', async (c) => {
    callerOf(c)
    await bodyOf(c, v.object({ uuid: v.string() }))
    return success(c, reportsFor(c))
  })
  .get('/api/report/tracking/:kitCode', (c) => {
    const owner = familyOf(memberOf(c)).find(({ kitCode }) => kitCode === c.req.param('kitCode'))
    const kit = kitWith(owner?.kitCode)
    if (!owner || !kit) throw new RefusedCall('KIT_NOT_FOUND', 'This kit belongs to nobody here.')
    return success(c, kitRecordOf(kit, owner))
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

/** Returns all reports. Without a `kit`, all of them are locked. */
function reportsFor(c: Context, kit?: Kit) {
  const language = requestLanguage(c)
  return reportGroups.map(({ groupName, products }) => ({
    groupName: textIn(language, groupName),
    reports: products.map(({ key, name, label, isPremium = false, hasSample = false, isNew = false }) => {
      const isPaid = kit !== undefined && (kit.isPremium || !isPremium)
      const isOpen = isPaid && kit.status === 'READY'
      const customLabel = label && { text: textIn(language, label), bgColor: '3D4A8F', txtColor: 'FFFFFF' }
      return {
        status: isOpen ? 'VIEW_REPORT' : 'INITIAL',
        productId: idOf(key),
        Product: {
          id: idOf(key),
          key,
          name: textIn(language, name),
          detail: null,
          reportDescription: null,
          status: 'ACTIVE',
          isActive: true,
          isNew,
          customObjects: { customLabel },
          descriptionTh: name.TH,
          descriptionEn: name.EN,
          createdAt: '2023-03-01T03:00:00.000Z',
          updatedAt: '2024-11-18T03:00:00.000Z',
        },
        kitId: kit?.kitId ?? null,
        kitCode: kit?.kitCode ?? null,
        coverImage: `/cdn/reports/covers/${key}.svg`,
        // Users can also open unpaid reports: the app then offers an upgrade.
        canView: isOpen || !isPaid,
        badge: isPremium ? { background: '/cdn/badges/premium.svg', text: 'Premium', disabled: false } : null,
        hasSample,
      }
    }),
  }))
}

const idOf = (productKey: string) =>
  reportGroups.flatMap(({ products }) => products).findIndex(({ key }) => key === productKey) + 1

function kitRecordOf(kit: Kit, owner: Profile) {
  const { memberId, firstName, lastName, gender, biologicalSex, birthDate, phone, isMain, profileImage } = owner
  const tracking = trackingOf(kit)
  return {
    id: kit.kitId,
    kitId: kit.kitCode,
    ...{ note: null, firstName, lastName, gender, biologicalSex, birthDate, phone, profileImage },
    height: owner.height ?? 0,
    weight: owner.weight ?? 0,
    email: ownerOf(owner).email,
    isActive: true,
    isMainKit: isMain,
    exerciseFrequency: null,
    kitRegisteredDate: tracking.registered?.date,
    kitArrivedVelmorDate: tracking.arrivedAtVelmor?.date,
    kitArrivedLabDate: tracking.arrivedAtLab?.date,
    reportIsReadyDate: tracking.reportIsReady?.date,
    status: kit.status,
    createdAt: tracking.registered?.date,
    updatedAt: owner.updatedAt,
    memberId,
    productCover: kit.packageId,
    originId: 1,
    tracking,
  }
}

const steps = ['registered', 'arrivedAtVelmor', 'arrivedAtLab', 'reportIsReady']
const DAY = 24 * 60 * 60 * 1000
/** For each status of a kit: how many days ago the kit reached each of the `steps`. */
const daysAgo = { INITIAL: [0, 0], PROCESSING: [7, 4, 0], READY: [28, 25, 21, 0] }

function trackingOf({ status }: Kit) {
  const current = { INITIAL: 1, PROCESSING: 2, READY: 4 }[status]
  return Object.fromEntries(
    steps.map((step, index) => {
      const days = daysAgo[status][index]
      const state = index < current ? 'DONE' : index === current ? 'PROCESSING' : 'WAITING'
      return [
        step,
        {
          status: state,
          date: days === undefined ? null : new Date(Date.now() - days * DAY).toISOString(),
          icon: '/cdn/badges/premium.svg',
          image: '/cdn/reports/covers/nutrition.svg',
        },
      ]
    }),
  )
}
