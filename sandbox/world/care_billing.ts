import { careCoupons } from '../data/care_coupons'
import { type CareBill, type CareMember, daysPerCycle } from '../data/care_members'
import { type CareTier, carePackages } from '../data/care_packages'
import { RefusedCall } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { cards, chargeCard } from './card_tokens'
import { openConsultation } from './care_consultations'
import { currentBillOf, openCyclesOf, paidBillOf } from './care_members'
import { newId, partOfWorld } from './parts'

export const cardPayments = partOfWorld(() => ({
  /** How many cards were charged. */
  count: 0,
  /** The bank decides later. */
  areDelayed: false,
}))

interface CarePlan {
  readonly packageName: CareTier
  /** How many months are paid at once. */
  readonly cycle: number
}

export function priceOf({ packageName, cycle }: CarePlan): number {
  const offer = carePackages.find(({ name }) => name === packageName)?.cycle.find((plan) => plan.cycle === cycle)
  if (offer) return offer.price
  throw new RefusedCall('PACKAGE_NOT_FOUND')
}

/** What the code takes off this price. */
export function discountOf(couponCode: string | null, price: number): number {
  if (!couponCode) return 0
  const coupon = careCoupons[couponCode.trim().toUpperCase()]
  if (!coupon) throw new RefusedCall('COUPON_NOT_FOUND')
  if (coupon.isExpired) throw new RefusedCall('COUPON_EXPIRED')
  return Math.min(price, coupon.baht ?? Math.round((price * (coupon.percent ?? 0)) / 100))
}

/** The bill for the months after those that are paid. */
export function billForMonths(
  careMember: CareMember,
  plan: CarePlan,
  couponCode?: string | null,
  price = priceOf(plan),
): CareBill {
  const paidUntil = paidBillOf(careMember)?.endBillingDate
  const today = thaiMidnight()
  const from = paidUntil && paidUntil >= today ? thaiMidnight(1, paidUntil) : today
  return newBill(careMember, {
    ...plan,
    price,
    couponCode,
    from,
    until: thaiMidnight(plan.cycle * daysPerCycle - 1, from),
  })
}

/** The bill for a higher package in the paid months that have not begun; what was paid for them counts. */
export function billForUpgrade(careMember: CareMember, plan: CarePlan, couponCode: string | null) {
  const paid = careMember.bills.filter(({ billingStatus, endBillingDate }) => {
    return billingStatus === 'SUCCESS' && endBillingDate >= thaiMidnight()
  })
  const paidAmount = paid.reduce((sum, { totalAmount }) => sum + totalAmount, 0)
  const allCycle = plan.cycle
  const currentCycle = allCycle - waitingCyclesOf(careMember).length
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

/** The paid months of which no parcel has been packed yet. */
export function waitingCyclesOf(careMember: CareMember) {
  return openCyclesOf(careMember).filter(({ cycleStatus }) => cycleStatus === 'PENDING')
}

/** A new code, with a bill of its own, takes the place of all earlier ones. */
export function issueQrCode(careMember: CareMember, old: CareBill): CareBill {
  dropOpenBills(careMember, old.isUpgrade)
  const billingId = newId()
  const bill: CareBill = {
    ...old,
    ...namesOf(billingId),
    isQuote: false,
    billingStatus: 'PENDING',
    qrLink: `/cdn/care/qr/VC${billingId}.svg`,
    createdAt: new Date().toISOString(),
    checks: 0,
  }
  careMember.bills.push(bill)
  return bill
}

/** Pays with the card behind the token, or with the saved one. */
export function payByCard(careMember: CareMember, bill: CareBill, tokenId: string | null): void {
  const isSaved = tokenId === null || tokenId === careMember.card?.tokenId
  bill.paymentType = 'CC'
  bill.billingStatus = 'FAILED'
  bill.isQuote = false
  takeMoney(isSaved ? careMember.card : cardOfToken(tokenId))
  if (cardPayments.areDelayed) bill.billingStatus = 'PENDING'
  else settle(careMember, bill)
}

/** A token is good for one use: for one payment, or to save its card for those to come. */
export function cardOfToken(tokenId: string): NonNullable<CareMember['card']> {
  if (cards.tokens.get(tokenId)?.isUsed) throw new RefusedCall('USED_CARD_TOKEN', 'Token was already used.')
  const { card, failureMessage } = chargeCard(tokenId)
  return { ...card, tokenId, isRefusedAtCharge: failureMessage !== null }
}

export function takeMoney(card: CareMember['card']): void {
  if (!card) throw new RefusedCall('CARD_REQUIRED', 'Please enter a card first.')
  if (card.isRefusedAtCharge) throw new RefusedCall('PAYMENT_FAILED')
  cardPayments.count += 1
}

/** The bill is paid, and what it pays for begins. */
export function settle(careMember: CareMember, bill: CareBill): void {
  bill.billingStatus = 'SUCCESS'
  careMember.packageName = bill.packageName
  if (careMember.isConsultComplete === null) {
    openConsultation(careMember.profileId)
    careMember.isConsultComplete = false
  }
  if (bill.isUpgrade) {
    for (const cycle of waitingCyclesOf(careMember)) cycle.package = bill.packageName
    return
  }
  careMember.cycle = bill.cycleNo
  careMember.nextBill = null
  for (let index = 0; index < bill.cycleNo; index += 1) {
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

/** What nobody has paid is worth nothing from now on: the bills for months, those for upgrades, or both. */
export function dropOpenBills({ bills }: CareMember, isUpgrade?: boolean): void {
  for (const bill of bills) {
    const isMeant = isUpgrade === undefined || bill.isUpgrade === isUpgrade
    if (isMeant && bill.billingStatus !== 'SUCCESS') bill.billingStatus = 'EXPIRED'
  }
}

export function paymentStatusOf(careMember: CareMember): 'PENDING' | 'FAILED' | 'EXPIRED' | 'PAID' {
  const bill = currentBillOf(careMember)
  if (careMember.cancelledBill || !bill) return 'EXPIRED'
  if (bill.billingStatus !== 'SUCCESS') return bill.billingStatus
  return bill.endBillingDate >= thaiMidnight() ? 'PAID' : 'EXPIRED'
}

/** A bill that is still to be paid. It counts only once it stands among those of the member. */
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
  const discount = discountOf(order.couponCode ?? null, order.price)
  return {
    ...namesOf(newId()),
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
    isQuote: order.isUpgrade ?? false,
    checks: 0,
  }
}

function namesOf(billingId: number) {
  return { billingId, referenceId: `VC${billingId}` }
}
