import type { BillingStatus, CareBillingData } from '../../../api/care/billing'
import {
  type CarePaymentStatus,
  type CareSubscriptionData,
  type CareSubscriptionMember,
  paidBillOf,
} from '../../../api/care/subscription'
import type { CareSubscriptionRepository } from '../../../api/care/subscription_repository'
import { attempt } from '../../../telemetry/error_log'

export interface PaymentWarning {
  readonly careMemberId: number
  readonly careMember: CareSubscriptionMember
  readonly bill: CareBillingData
  readonly isUpgrade: boolean
  /** Which texts say it; the first payment has its own. */
  readonly words: 'first' | `${'qr' | 'cc'}.${'pending' | 'failed' | 'expired'}`
  /** What the member can do; null: the card is being charged. */
  readonly button: 'payNow' | 'changeCard' | null
}

const words = { PENDING: 'pending', FAILED: 'failed', EXPIRED: 'expired' } as const

/** The bills that want something of the member: that of the present months, and that of an upgrade. */
export function paymentWarningsOf(subscription: CareSubscriptionData | null): readonly PaymentWarning[] {
  if (!subscription?.careMember) return []
  const { careMember, currentBilling, upgradeBill } = subscription
  const isUpgradeByCode = upgradeBill?.paymentType === 'qrCode'
  // If a QR code was paid that had been replaced, the bill with the newer code stays open.
  const openBill = paidBillOf(subscription) ? null : currentBilling
  return [
    ...warningOf(careMember, openBill, careMember.paymentStatus, false),
    ...(isUpgradeByCode ? warningOf(careMember, upgradeBill, upgradeBill.billingStatus, true) : []),
  ]
}

/** What a refused renewal has left to pay, such as when the card was declined. */
export async function findUnpaidRenewal(
  subscriptions: CareSubscriptionRepository,
  careMemberId: number,
): Promise<PaymentWarning | null> {
  const reply = await attempt(() => subscriptions.getSubscription(careMemberId))
  const bills = paymentWarningsOf(reply?.data ?? null)
  return bills.find(({ isUpgrade, button }) => !isUpgrade && button) ?? null
}

function warningOf(
  careMember: CareSubscriptionMember,
  bill: CareBillingData | null | undefined,
  status: CarePaymentStatus | BillingStatus | null,
  isUpgrade: boolean,
): readonly PaymentWarning[] {
  const careMemberId = careMember.id
  if (careMemberId === null || !bill?.paymentType || (status !== 'PENDING' && status !== 'FAILED')) return []
  const billingStatus = bill.billingStatus ?? status
  // The payment has just arrived, and the member need only load anew.
  if (billingStatus === 'SUCCESS') return []
  const isByCode = bill.paymentType === 'qrCode'
  const hasFailed = !isByCode && status === 'FAILED'
  const isFirst = !careMember.isConsultComplete && !hasFailed
  return [
    {
      careMemberId,
      careMember,
      bill,
      isUpgrade,
      words: isFirst ? 'first' : `${isByCode ? 'qr' : 'cc'}.${hasFailed ? 'failed' : words[billingStatus]}`,
      button: isByCode ? 'payNow' : hasFailed ? 'changeCard' : null,
    },
  ]
}
