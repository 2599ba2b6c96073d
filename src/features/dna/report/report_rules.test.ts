import { report } from '../../../api/dna/report'
import { readBody } from '../../../api/reply'
import { actionOf, isFaded, type UserStatus } from './report_rules'

const ready = { status: 'VIEW_REPORT' }
const locked = { status: 'INITIAL' }
const premium = { ...locked, badge: { text: 'Premium' } }
const hiddenPremium = { ...premium, canView: false }
const sample = { hasSample: true }

const member: UserStatus = { isGuest: false, canUpgradePackage: true, hasTracking: false }
const guest: UserStatus = { isGuest: true, canUpgradePackage: false, hasTracking: false }
const upgraded: UserStatus = { ...member, canUpgradePackage: false }
const tracking: UserStatus = { ...member, hasTracking: true }

test.each<[object, UserStatus, ReturnType<typeof actionOf>, 'faded' | 'normal']>([
  [ready, member, 'openReport', 'normal'],
  [ready, guest, 'openReport', 'normal'],
  [{ ...ready, badge: { text: 'Premium' } }, member, 'openReport', 'normal'],
  [{ ...ready, canView: false }, member, null, 'faded'],
  [{ ...ready, ...sample, badge: { disabled: true } }, member, 'openSample', 'normal'],
  [locked, member, null, 'faded'],
  [{ ...locked, ...sample }, guest, 'openSample', 'normal'],
  [{ ...locked, ...sample }, upgraded, 'openSample', 'normal'],
  [{ ...hiddenPremium, ...sample }, member, 'openSample', 'normal'],
  [premium, member, 'upgrade', 'faded'],
  [premium, upgraded, 'upgrade', 'faded'],
  [premium, tracking, 'upgrade', 'normal'],
  [premium, guest, null, 'faded'],
  [hiddenPremium, member, 'upgrade', 'faded'],
  [hiddenPremium, upgraded, null, 'faded'],
  [hiddenPremium, tracking, null, 'faded'],
])('for the report %j and the user %j, the action is %s and the cover is %s', (sent, user, action, cover) => {
  const card = readBody(report)(sent)
  expect([actionOf(card, user), isFaded(card, user) ? 'faded' : 'normal']).toEqual([action, cover])
})
