/*
 * Takes payments for Care bills by card or QR code, lists paid bills, replaces the stored card and
 * prices a package with a coupon. Calls for a bill find it with ownBill, which also finds its
 * owner, and answer with the record that billRecord builds. A card charge has its result at once,
 * while a QR payment starts as pending and is settled by repeated checks. The exported changes set
 * how these payments turn out, through payments here and cardPayments in the billing module.
 */
import { Hono } from 'hono'
import * as v from 'valibot'
import type { CareBill, CareMember } from '../data/care_members'
import type { Member } from '../data/people'
import { drawQrCode } from '../drawings/qr_code'
import { bodyOf, RefusedCall, success } from '../replies'
import { memberOf } from '../world/accounts'
import {
  cardFromToken,
  cardPayments,
  discountOf,
  issueQrCode,
  markBillPaid,
  payByCard,
  priceOf,
} from '../world/care_billing'
import { care, ownCareMember } from '../world/care_members'
import { change } from '../world/changes'
import { ownProfile } from '../world/profiles'
import { resettableState } from '../world/resettable_state'
import { billRecord, carePlan } from './care_subscriptions'

const charge = v.object({
  billingId: v.number(),
  omiseToken: v.nullable(v.string()),
  upgrade: v.nullable(v.boolean()),
})
const priceRequest = v.object({ couponCode: v.nullable(v.string()), purchasePackage: carePlan, profileId: v.number() })

const payments = resettableState(() => ({ qrPaidAtCheck: 2 }))

export const calls = new Hono()
  .post('/api/care/payments/charge', async (c) => {
    const { billingId, omiseToken, upgrade } = await bodyOf(c, charge)
    const { bill, careMember } = ownBill(memberOf(c), billingId)
    // This check comes first, so a user who pays again for a period that is already paid learns
    // that, even if the subscription has since been cancelled.
    if (isPaid(careMember, bill)) throw new RefusedCall('BILL_ALREADY_PAID')
    if (careMember.canceledBill) throw new RefusedCall('BILL_EXPIRED', 'This subscription has been cancelled.')
    if (upgrade && !bill.isUpgrade) throw new RefusedCall('NO_UPGRADE', 'This bill is not for an upgrade.')
    // This comes before the check for expired bills, so that a user can get a new QR code after
    // the old one has expired. A token on a QR bill skips this branch and pays by card.
    if (bill.paymentType === 'QR' && omiseToken === null) {
      // The answer describes the bill that issueQrCode returns, because a new code can belong to
      // another bill than the requested one.
      const chargeData = billRecord(careMember, issueQrCode(careMember, bill))
      return success(c, { chargeStatus: 'PENDING', chargeData, successBilling: null })
    }
    if (bill.billingStatus === 'EXPIRED') throw new RefusedCall('BILL_EXPIRED')
    // Changes the bill in place, so the record and the status must be read after it.
    // successBilling is filled only if the charge succeeded at once.
    payByCard(careMember, bill, omiseToken)
    const chargeData = billRecord(careMember, bill)
    const chargeStatus = bill.billingStatus
    return success(c, { chargeStatus, chargeData, successBilling: chargeStatus === 'SUCCESS' ? chargeData : null })
  })
  .post('/api/care/payments/checkQrBilling', async (c) => {
    const { billingId } = await bodyOf(c, v.object({ billingId: v.number() }))
    const { bill, careMember } = ownBill(memberOf(c), billingId)
    if (bill.billingStatus === 'EXPIRED') throw new RefusedCall('BILL_EXPIRED')
    // Each check counts, and the count decides when the payment arrives. With the default of 2,
    // the first check leaves the bill pending and the second marks it as paid. A bill without a QR
    // link is never paid here, and the PENDING condition prevents marking a bill twice.
    bill.qrCheckCount += 1
    const isScanned = bill.qrLink !== null && bill.qrCheckCount >= payments.qrPaidAtCheck
    if (isScanned && bill.billingStatus === 'PENDING') markBillPaid(careMember, bill)
    return success(c, billRecord(careMember, bill))
  })
  .post('/api/care/payments/listSuccess', async (c) => {
    const { careMemberId } = await bodyOf(c, v.object({ careMemberId: v.number() }))
    const careMember = ownCareMember(memberOf(c), careMemberId)
    // filter returns a new array, so the reverse below puts the last bill first without reordering
    // the member's own bills.
    const paid = careMember.bills.filter(({ billingStatus }) => billingStatus === 'SUCCESS')
    return success(
      c,
      paid.reverse().map((bill) => billRecord(careMember, bill)),
    )
  })
  .post('/api/care/payments/changetoken', async (c) => {
    const { careMemberId, omiseToken } = await bodyOf(c, v.object({ careMemberId: v.number(), omiseToken: v.string() }))
    const careMember = ownCareMember(memberOf(c), careMemberId)
    careMember.card = cardFromToken(omiseToken)
    careMember.paymentType = 'CC'
    // Bills that are still open follow the new card. Removing the QR link also stops
    // checkQrBilling from marking them as paid. Paid and expired bills keep the payment type they
    // had.
    for (const bill of careMember.bills) {
      if (['PENDING', 'FAILED'].includes(bill.billingStatus)) Object.assign(bill, { paymentType: 'CC', qrLink: null })
    }
    return success(c)
  })
  .post('/api/care/coupons/validate', async (c) => {
    const { couponCode, purchasePackage, profileId } = await bodyOf(c, priceRequest)
    ownProfile(memberOf(c), profileId)
    const originalPrice = priceOf(purchasePackage)
    const discountAmount = discountOf(couponCode, originalPrice)
    // Holds the discounted amount, not the code. Null means that no coupon was given, which
    // differs from a coupon with a discount of 0.
    const discountCoupon = couponCode ? discountAmount : null
    return success(c, {
      discountAmount,
      discountCoupon,
      discountType: couponCode && 'COUPON',
      userDiscountCoupon: discountCoupon,
      userDiscountLifetime: null,
      originalPrice,
      totalAmount: originalPrice - discountAmount,
      addOn: null,
      coupons: [],
    })
  })
  .get('/cdn/care/qr/:name{.+\\.svg}', (c) => {
    // The route accepts only names that end in .svg. The extension is removed first, so bill-7.svg
    // gives a code whose link ends in bill-7.
    const drawing = drawQrCode(`https://pay.example/${c.req.param('name').replace('.svg', '')}`)
    return c.body(drawing, 200, { 'content-type': 'image/svg+xml' })
  })

export const changes = {
  /** How many times the app must check a QR payment until the payment is successful. */
  qrPaidAtCheck: change(v.number(), (check) => {
    payments.qrPaidAtCheck = check
  }),
  /** Marks the bills with these IDs as paid, even if they have expired. */
  confirmedCareBills: change(v.array(v.number()), (billingIds) => {
    // IDs that match no bill are ignored.
    for (const careMember of care.members) {
      for (const bill of careMember.bills) if (billingIds.includes(bill.billingId)) markBillPaid(careMember, bill)
    }
  }),
  /** If true, new card payments stay pending. */
  careCardsDelayed: change(v.boolean(), (areDelayed) => {
    cardPayments.areDelayed = areDelayed
  }),
  /** The server accepts card payments, but returns bills with this status. */
  careCardsDeclinedAs: change(v.picklist(['FAILED', 'EXPIRED']), (status) => {
    cardPayments.declinedAs = status
  }),
}

/**
 * Searches the bills of all Care members, then lets ownCareMember check that the one found belongs
 * to this member. Only an ID that no bill has leads to BILL_NOT_FOUND.
 */
function ownBill(member: Member, billingId: number): { bill: CareBill; careMember: CareMember } {
  for (const { bills, careMemberId } of care.members) {
    const bill = bills.find((candidate) => candidate.billingId === billingId)
    if (bill) return { bill, careMember: ownCareMember(member, careMemberId) }
  }
  throw new RefusedCall('BILL_NOT_FOUND', 'This bill does not exist.')
}

/** Returns true if this bill or another bill for the same period is paid. Each new QR code creates another bill. */
function isPaid({ bills }: CareMember, { isUpgrade, packageName, startBillingDate }: CareBill): boolean {
  // Four fields together identify what was bought. If an expired QR bill was replaced by a second
  // bill and that one is paid, charging the first is refused too. isUpgrade is compared so that a
  // paid regular bill does not block the upgrade bill for the same dates.
  return bills.some(
    (other) =>
      other.billingStatus === 'SUCCESS' &&
      other.isUpgrade === isUpgrade &&
      other.packageName === packageName &&
      other.startBillingDate === startBillingDate,
  )
}
