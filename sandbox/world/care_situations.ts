import { type CareMember, daysPerCycle } from '../data/care_members'
import { thaiMidnight } from '../thai_midnight'
import { billForMonths, dropOpenBills, issueQrCode } from './care_billing'
import { paidBillOf } from './care_members'

export const careSituations = ['cardRefused', 'qrDue', 'ended', 'withoutAddress', 'threeYears', 'voucher'] as const

/** Brings a subscription to where a member needs something from the app. */
export function changeCareMember(careMember: CareMember, situation: (typeof careSituations)[number]) {
  if (situation === 'withoutAddress') {
    const { phoneNumber } = careMember.address
    const nothing = { address: '', subDistrict: '', district: '', province: '', zipCode: '' }
    careMember.address = { ...nothing, country: 'thai', phoneNumber }
    return
  }
  if (situation === 'voucher') {
    Object.assign(careMember, { isRecurring: false, card: null })
    Object.assign(paidBillOf(careMember) ?? {}, { totalAmount: 0 })
    return
  }
  if (situation === 'threeYears') return addYears(careMember, 3)
  endPaidMonths(careMember)
  if (situation === 'qrDue') careMember.paymentType = 'QR'
  const bill = billForMonths(careMember, careMember)
  if (situation === 'ended') careMember.cancelledBill = bill
  else if (situation === 'qrDue') issueQrCode(careMember, bill)
  else {
    careMember.bills.push({ ...bill, paymentType: 'CC', billingStatus: 'FAILED' })
    if (careMember.card) careMember.card = { ...careMember.card, isRefusedAtCharge: true }
  }
}

/** The last paid day is over, also where the day begins later than in Thailand. */
function endPaidMonths(careMember: CareMember): void {
  dropOpenBills(careMember)
  const lastDay = thaiMidnight(-2)
  const paidUntil = paidBillOf(careMember)?.endBillingDate ?? lastDay
  const days = Math.max(0, Math.round((Date.parse(paidUntil) - Date.parse(lastDay)) / (24 * 60 * 60 * 1000)))
  const earlier = (date: string) => thaiMidnight(-days, date)
  careMember.bills = careMember.bills.map((bill) => ({
    ...bill,
    startBillingDate: earlier(bill.startBillingDate),
    endBillingDate: earlier(bill.endBillingDate),
    createdAt: earlier(bill.createdAt),
  }))
  careMember.cycles = careMember.cycles.map((cycle) => ({
    ...cycle,
    cycleStatus: 'FINISH',
    trackingStatus: 'SUCCESS',
    cycleStartDate: earlier(cycle.cycleStartDate),
    cycleEndDate: earlier(cycle.cycleEndDate),
  }))
}

/** So long before the first month that is known, the member has paid month by month. */
function addYears(careMember: CareMember, years: number): void {
  const [firstBill] = careMember.bills
  const [firstCycle] = careMember.cycles
  if (!firstBill || !firstCycle) return
  for (let month = 1; month <= years * 12; month += 1) {
    const earlier = (date: string) => thaiMidnight(-month * daysPerCycle, date)
    careMember.bills.unshift({
      ...firstBill,
      billingId: firstBill.billingId - month,
      referenceId: `VC${firstBill.billingId - month}`,
      startBillingDate: earlier(firstBill.startBillingDate),
      endBillingDate: earlier(firstBill.endBillingDate),
      createdAt: earlier(firstBill.createdAt),
    })
    careMember.cycles.unshift({
      ...firstCycle,
      cycleId: firstCycle.cycleId - month,
      trackingNo: `TH01${30_000_000 - month * 7919}A`,
      cycleStartDate: earlier(firstCycle.cycleStartDate),
      cycleEndDate: earlier(firstCycle.cycleEndDate),
    })
  }
}
