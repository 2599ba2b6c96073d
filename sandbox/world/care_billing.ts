/*
 * Prices care plans, creates their bills and applies the result of payments. A bill starts as
 * pending, is paid by card or QR code, and `markBillPaid` then turns it into delivery cycles or
 * upgrades the pending ones. The functions change the given `careMember` and its bills in place.
 * `cardPayments` is shared state that decides how accepted card charges end. Creating a bill does
 * not attach it, whereas `issueQrCode` adds its bill itself.
 */
import { careCoupons } from '../data/care_coupons'
import { type CareBill, type CareMember, daysPerCycle } from '../data/care_members'
import { type CareTier, carePackages } from '../data/care_packages'
import { RefusedCall } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { cards, chargeCard } from './card_tokens'
import { findOrAddConsultation } from './care_consultations'
import { currentBillOf, openCyclesOf, paidBillOf } from './care_members'
import { newId, resettableState } from './resettable_state'

export const cardPayments = resettableState(() => ({
  count: 0,
  areDelayed: false,
  /** If set, the server accepts payments although the bank declines them. */
  declinedAs: null as 'FAILED' | 'EXPIRED' | null,
}))

interface CarePlan {
  readonly packageName: CareTier
  /** Number of cycles that one bill pays for. */
  readonly cycle: number
}

/**
 * The package name and the number of cycles must both match an offer. A known package with an
 * unknown cycle count is refused as well.
 */
export function priceOf({ packageName, cycle }: CarePlan): number {
  const offer = carePackages.find(({ name }) => name === packageName)?.cycle.find((plan) => plan.cycle === cycle)
  if (offer) return offer.price
  throw new RefusedCall('PACKAGE_NOT_FOUND')
}

/**
 * An empty or missing code means no discount, but an unknown or expired code throws, so the order
 * fails instead of silently costing the full price.
 */
export function discountOf(couponCode: string | null, price: number): number {
  if (!couponCode) return 0
  const coupon = careCoupons[couponCode.trim().toUpperCase()]
  if (!coupon) throw new RefusedCall('COUPON_NOT_FOUND')
  if (coupon.isExpired) throw new RefusedCall('COUPON_EXPIRED')
  // A fixed `baht` amount takes precedence over `percent`. For example, 15 percent of 2990 is
  // 448.5 and rounds to 449. The cap at `price` keeps the total from going below zero.
  return Math.min(price, coupon.baht ?? Math.round((price * (coupon.percent ?? 0)) / 100))
}

/** Creates a bill for the next period. The caller must add the bill to `careMember.bills`. */
export function createPeriodBill(
  careMember: CareMember,
  plan: CarePlan,
  couponCode?: string | null,
  price = priceOf(plan),
): CareBill {
  const paidUntil = paidBillOf(careMember)?.endBillingDate
  const today = thaiMidnight()
  // A new period starts the day after the paid one, so no paid day is lost. If the paid period
  // ends on 10 May and today is 3 May, the bill starts on 11 May. Without a paid period, or after
  // it has ended, it starts today. The end date is inclusive, hence the `- 1` below.
  const from = paidUntil && paidUntil >= today ? thaiMidnight(1, paidUntil) : today
  return newBill(careMember, {
    ...plan,
    price,
    couponCode,
    from,
    until: thaiMidnight(plan.cycle * daysPerCycle - 1, from),
  })
}

/**
 * Creates the bill for a better package. The member pays only the price difference, and only for cycles that have not
 * started.
 */
export function billForUpgrade(careMember: CareMember, plan: CarePlan, couponCode: string | null) {
  // Counts every paid bill that still runs, including earlier upgrades, so a second upgrade also
  // credits what the first one cost.
  const paid = careMember.bills.filter(({ billingStatus, endBillingDate }) => {
    return billingStatus === 'SUCCESS' && endBillingDate >= thaiMidnight()
  })
  const paidAmount = paid.reduce((sum, { totalAmount }) => sum + totalAmount, 0)
  const allCycle = plan.cycle
  // Cycles that are no longer pending count as used. `plan.cycle` must therefore match the length
  // of the running period.
  const currentCycle = allCycle - pendingCyclesOf(careMember).length
  // Example: 9000 was paid for 3 cycles and 2 are pending. One cycle is used, worth 3000, so 6000
  // remains. If the new package costs 12000, its 2 remaining cycles cost 8000 and the member pays
  // 2000. A negative difference becomes 0, not a refund.
  const currentUsedPrice = Math.round((paidAmount * currentCycle) / allCycle)
  const remainPaidPrice = paidAmount - currentUsedPrice
  const newPackagePrice = Math.round((priceOf(plan) * (allCycle - currentCycle)) / allCycle)
  const bill = newBill(careMember, {
    ...plan,
    price: Math.max(0, newPackagePrice - remainPaidPrice),
    couponCode,
    from: thaiMidnight(),
    until: paidBillOf(careMember)?.endBillingDate ?? thaiMidnight(),
    isUpgrade: true,
  })
  const figures = { paidAmount, currentUsedPrice, remainPaidPrice, newPackagePrice }
  return { bill, figures: { ...figures, currentCycle, allCycle } }
}

export function pendingCyclesOf(careMember: CareMember) {
  return openCyclesOf(careMember).filter(({ cycleStatus }) => cycleStatus === 'PENDING')
}

/** Replaces an unpaid bill with a new bill that has a QR code. */
export function issueQrCode(careMember: CareMember, unpaidBill: CareBill): CareBill {
  // Expires only bills of the same kind, so a QR code for an upgrade leaves the bill of the period
  // alone. This runs before the new bill is added, which would otherwise expire too.
  expireUnpaidBills(careMember.bills.filter(({ isUpgrade }) => isUpgrade === unpaidBill.isUpgrade))
  const billingId = newId()
  // Makes a copy with new ids, so the old bill stays in the history. The fields after the spread
  // also reset the status and the QR check count.
  const bill: CareBill = {
    ...unpaidBill,
    ...idsOf(billingId),
    billingStatus: 'PENDING',
    qrLink: `/cdn/care/qr/VC${billingId}.svg`,
    createdAt: new Date().toISOString(),
    qrCheckCount: 0,
  }
  careMember.bills.push(bill)
  return bill
}

/** If `tokenId` is null, uses the saved card. */
export function payByCard(careMember: CareMember, bill: CareBill, tokenId: string | null): void {
  // The token of the saved card counts as the saved card, because `cardFromToken` accepts each
  // token only once.
  const isSaved = tokenId === null || tokenId === careMember.card?.tokenId
  bill.paymentType = 'CC'
  // Set before the charge, because a missing or refused card throws. The bill then stays `FAILED`
  // and `settleCardPayment` does not run.
  bill.billingStatus = 'FAILED'
  chargeStoredCard(isSaved ? careMember.card : cardFromToken(tokenId))
  settleCardPayment(careMember, bill)
}

/**
 * Expects a charge that has already been accepted. `declinedAs` takes precedence over
 * `areDelayed`, and in both cases the bill creates no cycles.
 */
export function settleCardPayment(careMember: CareMember, bill: CareBill): void {
  const { areDelayed, declinedAs } = cardPayments
  if (declinedAs) bill.billingStatus = declinedAs
  else if (areDelayed) bill.billingStatus = 'PENDING'
  else markBillPaid(careMember, bill)
}

/** Returns the card of a token. Each token works only once, but the returned card can pay several bills. */
export function cardFromToken(tokenId: string): NonNullable<CareMember['card']> {
  if (cards.tokensById.get(tokenId)?.isUsed) throw new RefusedCall('USED_CARD_TOKEN', 'Token was already used.')
  const { card, failureMessage } = chargeCard(tokenId)
  // A refused card does not throw here. The flag travels with the card and makes
  // `chargeStoredCard` throw later.
  return { ...card, tokenId, isRefusedAtCharge: failureMessage !== null }
}

export function chargeStoredCard(card: CareMember['card']): void {
  if (!card) throw new RefusedCall('CARD_REQUIRED')
  if (card.isRefusedAtCharge) throw new RefusedCall('PAYMENT_FAILED')
  // Counts accepted charges only, since both refusals above throw first.
  cardPayments.count += 1
}

/**
 * Call this once per period bill, because each call appends a full set of cycles.
 */
export function markBillPaid(careMember: CareMember, bill: CareBill): void {
  bill.billingStatus = 'SUCCESS'
  careMember.packageName = bill.packageName
  // Null means that no consultation was ever needed, so the first payment opens one. Later
  // payments leave false or true as it is.
  if (careMember.isConsultComplete === null) {
    findOrAddConsultation(careMember.profileId)
    careMember.isConsultComplete = false
  }
  if (bill.isUpgrade) {
    // An upgrade adds no cycles. It changes the package of the pending ones, and cycles that have
    // started keep theirs.
    for (const cycle of pendingCyclesOf(careMember)) cycle.package = bill.packageName
    return
  }
  careMember.cycle = bill.cycleNo
  careMember.nextBill = null
  for (let index = 0; index < bill.cycleNo; index += 1) {
    // Cycles follow each other without gaps: each starts `daysPerCycle` days after the previous
    // one and ends the day before the next. The last one ends on the final day of the bill.
    const from = thaiMidnight(index * daysPerCycle, bill.startBillingDate)
    careMember.cycles.push({
      cycleId: newId(),
      period: index + 1,
      package: bill.packageName,
      cycleStatus: 'PENDING',
      cycleStartDate: from,
      cycleEndDate: thaiMidnight(daysPerCycle - 1, from),
      trackingStatus: 'PENDING',
      prescribedBy: null,
      approvedBy: null,
      shippingCompany: null,
      trackingNo: null,
    })
  }
}

/**
 * Changes the bills in place. Failed bills expire as well as pending ones, while paid bills keep
 * their status.
 */
export function expireUnpaidBills(bills: readonly CareBill[]): void {
  for (const bill of bills) {
    if (bill.billingStatus !== 'SUCCESS') bill.billingStatus = 'EXPIRED'
  }
}

export function paymentStatusOf(careMember: CareMember): 'PENDING' | 'FAILED' | 'EXPIRED' | 'PAID' {
  const bill = currentBillOf(careMember)
  // A cancellation overrides a period that is still paid. Otherwise the current bill decides, and
  // its last day still counts as paid.
  if (careMember.canceledBill || !bill) return 'EXPIRED'
  if (bill.billingStatus !== 'SUCCESS') return bill.billingStatus
  return bill.endBillingDate >= thaiMidnight() ? 'PAID' : 'EXPIRED'
}

function newBill(
  { paymentType }: CareMember,
  order: CarePlan & {
    readonly price: number
    readonly couponCode?: string | null
    readonly from: string
    readonly until: string
    readonly isUpgrade?: boolean
  },
): CareBill {
  // The discount is fixed when the bill is created, so a later change to the coupon does not
  // affect the total.
  const discount = discountOf(order.couponCode ?? null, order.price)
  return {
    ...idsOf(newId()),
    packageName: order.packageName,
    basePrice: order.price,
    discountCoupon: discount,
    totalDiscount: discount,
    totalAmount: order.price - discount,
    startBillingDate: order.from,
    endBillingDate: order.until,
    billingStatus: 'PENDING',
    cycleNo: order.cycle,
    qrLink: null,
    paymentType,
    createdAt: new Date().toISOString(),
    isUpgrade: order.isUpgrade ?? false,
    qrCheckCount: 0,
  }
}

function idsOf(billingId: number) {
  return { billingId, referenceId: `VC${billingId}` }
}
