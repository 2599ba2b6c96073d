/*
 * Puts a subscription into a prepared state for trying out special cases. Address, voucher and
 * history situations edit the data directly. The others first move the paid period into the past
 * and then create the next bill, which ends up refused, waiting for a QR payment or canceled.
 */
import { type CareMember, daysPerCycle } from '../data/care_members'
import { thaiMidnight } from '../thai_midnight'
import { createPeriodBill, expireUnpaidBills, issueQrCode } from './care_billing'
import { paidBillOf } from './care_members'

export const careSituations = ['cardRefused', 'qrDue', 'ended', 'withoutAddress', 'threeYears', 'voucher'] as const

export function applyCareSituation(careMember: CareMember, situation: (typeof careSituations)[number]) {
  if (situation === 'withoutAddress') {
    const { phoneNumber } = careMember.address
    const emptyAddress = { address: '', subDistrict: '', district: '', province: '', zipCode: '' }
    careMember.address = { ...emptyAddress, country: 'thai', phoneNumber }
    return
  }
  if (situation === 'voucher') {
    Object.assign(careMember, { isRecurring: false, card: null })
    // The empty object absorbs the change if there is no paid bill.
    Object.assign(paidBillOf(careMember) ?? {}, { totalAmount: 0 })
    return
  }
  if (situation === 'threeYears') return addPastYears(careMember, 3)
  // Must run before `createPeriodBill`, which would otherwise start the new bill after the paid
  // period instead of today.
  expirePaidPeriod(careMember)
  // Set before the bill is created, because the bill copies `paymentType` from the subscription.
  if (situation === 'qrDue') careMember.paymentType = 'QR'
  const bill = createPeriodBill(careMember, careMember)
  // The canceled bill is not added to `bills`. Its presence in `canceledBill` is what marks the
  // subscription as ended.
  if (situation === 'ended') careMember.canceledBill = bill
  else if (situation === 'qrDue') issueQrCode(careMember, bill)
  else {
    careMember.bills.push({ ...bill, paymentType: 'CC', billingStatus: 'FAILED' })
    // Flags the saved card too, so that paying with it again is refused.
    if (careMember.card) careMember.card = { ...careMember.card, isRefusedAtCharge: true }
  }
}

/** Moves all dates into the past, so that the paid period is over. */
function expirePaidPeriod(careMember: CareMember): void {
  expireUnpaidBills(careMember.bills)
  const lastDay = thaiMidnight(-2) // this day has ended in all time zones
  const paidUntil = paidBillOf(careMember)?.endBillingDate ?? lastDay
  // If the period ends 5 days from now, everything moves back 7 days and it ends 2 days ago. A
  // period that ended earlier gives 0, so dates never move forward.
  const days = Math.max(0, Math.round((Date.parse(paidUntil) - Date.parse(lastDay)) / (24 * 60 * 60 * 1000)))
  const shiftBack = (date: string) => thaiMidnight(-days, date)
  careMember.bills = careMember.bills.map((bill) => ({
    ...bill,
    startBillingDate: shiftBack(bill.startBillingDate),
    endBillingDate: shiftBack(bill.endBillingDate),
    createdAt: shiftBack(bill.createdAt),
  }))
  // With all cycles finished, none is left open or pending after the period.
  careMember.cycles = careMember.cycles.map((cycle) => ({
    ...cycle,
    cycleStatus: 'FINISH',
    trackingStatus: 'SUCCESS',
    cycleStartDate: shiftBack(cycle.cycleStartDate),
    cycleEndDate: shiftBack(cycle.cycleEndDate),
  }))
}

function addPastYears(careMember: CareMember, years: number): void {
  // Read before the loop, so every copy derives from the original first entries and not from a
  // copy added in front.
  const [firstBill] = careMember.bills
  const [firstCycle] = careMember.cycles
  if (!firstBill || !firstCycle) return
  for (let month = 1; month <= years * 12; month += 1) {
    // One step is `daysPerCycle` days and not a calendar month, so 3 years give 36 steps. Adding
    // each older copy at the front keeps both lists in date order.
    const shiftBack = (date: string) => thaiMidnight(-month * daysPerCycle, date)
    careMember.bills.unshift({
      ...firstBill,
      billingId: firstBill.billingId - month,
      referenceId: `VC${firstBill.billingId - month}`,
      startBillingDate: shiftBack(firstBill.startBillingDate),
      endBillingDate: shiftBack(firstBill.endBillingDate),
      createdAt: shiftBack(firstBill.createdAt),
    })
    careMember.cycles.unshift({
      ...firstCycle,
      cycleId: firstCycle.cycleId - month,
      trackingNo: `TH01${30_000_000 - month * 7919}A`,
      cycleStartDate: shiftBack(firstCycle.cycleStartDate),
      cycleEndDate: shiftBack(firstCycle.cycleEndDate),
    })
  }
}
