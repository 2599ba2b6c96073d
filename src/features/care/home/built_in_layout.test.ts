import type { CareBillingData } from '../../../api/care/billing'
import { careSubscriptionData } from '../../../api/care/subscription'
import { readBody } from '../../../api/reply'
import { consultationOf } from './consultation'
import { billingLabelOf, canUpgrade, isRenewalDue } from './membership'
import { paymentWarningsOf } from './payment_warning'

const read = readBody(careSubscriptionData)
const now = Date.UTC(2027, 2, 10, 5)

function consultation(
  consultStatus: object | null,
  { isConsultComplete = true as boolean | null, cycleStatus = '' } = {},
) {
  const subscription = read({ careMember: { isConsultComplete }, consultStatus, currentCycle: { cycleStatus } })
  const found = consultationOf(subscription, now)
  return found && [found.status, found.action, found.hasInstructions, found.isPrescribed]
}
const inHours = (hours: number) => new Date(now + hours * 3_600_000).toISOString()

test('shows a consultation until it is over, with the next action', () => {
  expect(consultation(null)).toEqual(['INITIAL', 'book', false, false])
  expect(consultation(null, { isConsultComplete: null })).toBeNull()
  expect(consultation({ status: 'APPROVED', isArchive: true })).toBeNull()
  expect(consultation({ status: 'SUCCESS' })).toBeNull()
  expect(consultation({ status: 'PENDING' })).toEqual(['PENDING', null, false, false])
  expect(consultation({ status: 'DECLINED' }, { cycleStatus: 'ONGOING' })).toEqual([
    'DECLINED',
    'reschedule',
    false,
    true,
  ])
  expect(consultation({ status: 'FOLLOWUP' }, { cycleStatus: 'PENDING' })).toEqual(['FOLLOWUP', null, false, false])
})

test.each([
  [-0.2, 'join', false],
  [23.9, 'join', false],
  [24, 'reschedule', false],
  [30, 'reschedule', true],
  [null, 'reschedule', true],
])('a confirmed consultation in %p hours has the action %s', (hours, action, hasInstructions) => {
  const scheduleDate = hours === null ? null : inHours(hours)
  expect(consultation({ status: 'APPROVED', scheduleDate })).toEqual(['APPROVED', action, hasInstructions, false])
})

type Billing = Partial<Record<keyof CareBillingData, string>>
const warnings = (paymentStatus: string, currentBilling: Billing, more: object = {}) =>
  paymentWarningsOf(
    read({ careMember: { id: 1, isConsultComplete: true, paymentStatus }, currentBilling, ...more }),
  ).map(({ words, button }) => [words, button])

test('warns about unpaid bills, and offers the matching button', () => {
  expect(warnings('FAILED', { paymentType: 'CC', billingStatus: 'FAILED' })).toEqual([['cc.failed', 'changeCard']])
  expect(warnings('PENDING', { paymentType: 'CC', billingStatus: 'PENDING' })).toEqual([['cc.pending', null]])
  const dayOld = { paymentType: 'CC', billingStatus: 'PENDING', createdAt: '2026-01-01T00:00:00Z' }
  expect(warnings('PENDING', dayOld)).toEqual([['qr.pending', 'payNow']])
  expect(warnings('PENDING', { paymentType: 'QR', billingStatus: 'EXPIRED' })).toEqual([['qr.expired', 'payNow']])
  expect(warnings('PENDING', { paymentType: 'QR' })).toEqual([['qr.pending', 'payNow']])
  expect(warnings('PENDING', { paymentType: 'QR', billingStatus: 'SUCCESS' })).toEqual([])
  expect(warnings('PENDING', { billingStatus: 'PENDING' })).toEqual([])
  const newcomer = { careMember: { id: 1, paymentStatus: 'PENDING' } }
  expect(warnings('', { paymentType: 'QR', billingStatus: 'PENDING' }, newcomer)).toEqual([['first', 'payNow']])
  const openCode = { paymentType: 'QR', billingStatus: 'PENDING', startBillingDate: '2027-03-10' }
  const paidWithFormerCode = { successBilling: { billingStatus: 'SUCCESS', startBillingDate: '2027-03-10' } }
  expect(warnings('PENDING', openCode, paidWithFormerCode)).toEqual([])
  const withoutDate = { successBilling: { billingStatus: 'SUCCESS' } }
  expect(warnings('PENDING', { paymentType: 'QR' }, withoutDate)).toEqual([['qr.pending', 'payNow']])
})

test('warns about the bill of an upgrade only if the member has a QR code for it', () => {
  const paid = { paymentType: 'CC', billingStatus: 'SUCCESS' }
  const upgradeBill = { paymentType: 'QR', billingStatus: 'PENDING', qrLink: '/cdn/care/qr/VC1.svg' }
  expect(warnings('PAID', paid, { upgradeBill })).toEqual([['qr.pending', 'payNow']])
  expect(warnings('PAID', paid, { upgradeBill: { ...upgradeBill, paymentType: 'CC' } })).toEqual([])
  // If the member only looks at the price, the server creates a bill without a QR code.
  expect(warnings('PAID', paid, { upgradeBill: { ...upgradeBill, qrLink: null } })).toEqual([])
})

const member = (careMember: object) => read({ careMember })?.careMember ?? null

test.each([
  ['2027-03-10', { paymentStatus: 'PAID' }, 'nextBillingDate', false],
  ['2027-03-10', { paymentStatus: 'EXPIRED' }, 'paidUntil', false],
  ['2027-03-10', { paymentStatus: 'PAID', isRecurring: false }, 'paidUntil', false],
  ['2027-03-09', { paymentStatus: 'PENDING' }, 'nextBillingDate', true],
  ['2027-03-09', { paymentStatus: 'EXPIRED' }, 'nextBillingDate', true],
  ['2027-03-09', { paymentStatus: 'PAID', isRecurring: false }, 'nextBillingDate', true],
])(
  'on 10 March, the last paid day %s of a member with %j has the label %s',
  (endBillingCycle, values, label, isExpired) => {
    jest.useFakeTimers({ now: new Date(2027, 2, 10, 18) })
    const careMember = member({ ...values, endBillingCycle })
    expect(careMember && billingLabelOf(careMember)).toEqual({ label, isExpired })
    jest.useRealTimers()
  },
)

test('offers a renewal from the day after the last paid day', () => {
  jest.useFakeTimers({ now: new Date(2027, 2, 10, 18) })
  const isDue = (endBillingCycle?: string) =>
    isRenewalDue(member({ isConsultComplete: false, paymentStatus: 'EXPIRED', endBillingCycle }))
  expect([isDue('2027-03-10'), isDue('2027-03-09'), isDue()]).toEqual([false, true, false])
  jest.useRealTimers()
})

test('offers an upgrade to active members without the highest package', () => {
  const can = (careMember: object) => canUpgrade(member(careMember))
  expect([
    can({ packageName: 'silver' }),
    can({ packageName: 'healthProblems', isConsultComplete: true, isSubscriptionActive: true }),
    can({ packageName: 'gold' }),
    can({ packageName: 'silver', isConsultComplete: false }),
    can({ packageName: 'silver', isSubscriptionActive: false }),
    can({}),
  ]).toEqual([true, true, false, false, false, false])
})
