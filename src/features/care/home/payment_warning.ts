import { type BillingStatus, type CareBillingData, isOlderThanOneDay } from '../../../api/care/billing'
import type { CarePaymentStatus, CareSubscriptionData, CareSubscriptionMember } from '../../../api/care/subscription'
import { deepEqual } from '../../../core/deep_equal'

export interface PaymentWarning {
  readonly careMemberId: number
  readonly careMember: CareSubscriptionMember
  readonly bill: CareBillingData
  readonly isUpgrade: boolean
  /** Selects the texts of the warning. */
  readonly words: 'first' | `${'qr' | 'cc'}.${'pending' | 'failed' | 'expired'}`
  /** Null while the card is being charged. */
  readonly button: 'payNow' | 'changeCard' | null
}

const words = { PENDING: 'pending', FAILED: 'failed', EXPIRED: 'expired' } as const

/** Returns up to two warnings: one for an unpaid subscription, and one for an unpaid upgrade. */
export function paymentWarningsOf(subscription: CareSubscriptionData | null): readonly PaymentWarning[] {
  if (!subscription?.careMember) return []
  const { careMember, currentBilling, successBilling, upgradeBill } = subscription
  // The server also creates an `upgradeBill` if the member only looks at the price, but without a QR code.
  const isUpgradeByQrCode = upgradeBill?.paymentType === 'qrCode' && upgradeBill.qrLink !== null
  // Each new QR code creates a new bill. If the member has already paid an older bill for the same months, the new bill
  // needs no warning.
  const paidFrom = successBilling?.startBillingDate
  const isPaid = paidFrom != null && deepEqual(paidFrom, currentBilling?.startBillingDate)
  return [
    ...warningOf(careMember, isPaid ? null : currentBilling, careMember.paymentStatus, false),
    ...(isUpgradeByQrCode ? warningOf(careMember, upgradeBill, upgradeBill.billingStatus, true) : []),
  ]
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
  // The bill is paid, but the server has not updated the payment status of the member yet.
  if (billingStatus === 'SUCCESS') return []
  const isPending = status === 'PENDING' && billingStatus === 'PENDING'
  // If the bank has not confirmed a card payment after a day, the server may never have charged the card.
  const isOpen = bill.paymentType === 'qrCode' || (isPending && isOlderThanOneDay(bill))
  const hasFailed = !isOpen && status === 'FAILED'
  const isFirst = !careMember.isConsultComplete && !hasFailed
  return [
    {
      careMemberId,
      careMember,
      bill,
      isUpgrade,
      words: isFirst ? 'first' : `${isOpen ? 'qr' : 'cc'}.${hasFailed ? 'failed' : words[billingStatus]}`,
      button: isOpen ? 'payNow' : hasFailed ? 'changeCard' : null,
    },
  ]
}
