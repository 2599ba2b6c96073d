import { report } from '../../../api/dna/report'
import { readBody } from '../../../api/reply'
import { actionOf, isVeiled, type Reader } from './report_rules'

const ready = { status: 'VIEW_REPORT' }
const locked = { status: 'INITIAL' }
const premium = { ...locked, badge: { text: 'Premium' } }
const closedPremium = { ...premium, canView: false }
const sample = { hasSample: true }

const member: Reader = { isGuest: false, canUpgradePackage: true, hasTracking: false }
const guest: Reader = { isGuest: true, canUpgradePackage: false, hasTracking: false }
const upgraded: Reader = { ...member, canUpgradePackage: false }
const waiting: Reader = { ...member, hasTracking: true }

test.each<[object, Reader, ReturnType<typeof actionOf>, 'veiled' | 'clear']>([
  [ready, member, 'openReport', 'clear'],
  [ready, guest, 'openReport', 'clear'],
  [{ ...ready, badge: { text: 'Premium' } }, member, 'openReport', 'clear'],
  [{ ...ready, canView: false }, member, null, 'veiled'],
  [{ ...ready, ...sample, badge: { disabled: true } }, member, 'openSample', 'clear'],
  [locked, member, null, 'veiled'],
  [{ ...locked, ...sample }, guest, 'openSample', 'clear'],
  [{ ...locked, ...sample }, upgraded, 'openSample', 'clear'],
  [{ ...closedPremium, ...sample }, member, 'openSample', 'clear'],
  [premium, member, 'upgrade', 'veiled'],
  [premium, upgraded, 'upgrade', 'veiled'],
  [premium, waiting, 'upgrade', 'clear'],
  [premium, guest, null, 'veiled'],
  [closedPremium, member, 'upgrade', 'veiled'],
  [closedPremium, upgraded, null, 'veiled'],
  [closedPremium, waiting, null, 'veiled'],
])('the card of %j leads %j: %s', (sent, reader, action, look) => {
  const card = readBody(report)(sent)
  expect([actionOf(card, reader), isVeiled(card, reader) ? 'veiled' : 'clear']).toEqual([action, look])
})
