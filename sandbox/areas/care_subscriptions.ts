import { Hono } from 'hono'
import * as v from 'valibot'
import type { CareBill, CareMember } from '../data/care_members'
import { careTiers, packageCycleIdOf } from '../data/care_packages'
import { formatDate, type Translate, textIn } from '../data/localized'
import type { Member } from '../data/people'
import { bodyOf, RefusedCall, requestLanguage, success } from '../replies'
import { thaiDay } from '../thai_midnight'
import { accountRecord } from '../world/account_record'
import { memberOf, memberWith } from '../world/accounts'
import {
  billForUpgrade,
  cardFromToken,
  chargeStoredCard,
  createPeriodBill,
  discountOf,
  expireUnpaidBills,
  issueQrCode,
  payByCard,
  paymentStatusOf,
  pendingCyclesOf,
  priceOf,
  settleCardPayment,
} from '../world/care_billing'
import { lastConsultationOf } from '../world/care_consultations'
import {
  care,
  careMemberOfProfile,
  currentBillOf,
  isSubscriptionActive,
  openCyclesOf,
  ownCareMember,
  paidBillOf,
} from '../world/care_members'
import { applyCareSituation, careSituations } from '../world/care_situations'
import { change, changeEach, requireExisting } from '../world/changes'
import { familyOf, fullNameOf, ownProfile, profileWith } from '../world/profiles'
import { newId } from '../world/resettable_state'

const nonEmptyText = v.pipe(v.string(), v.trim(), v.nonEmpty())
const address = v.object({
  zipCode: v.pipe(v.string(), v.regex(/^\d{5}$/)),
  subDistrict: nonEmptyText,
  country: v.literal('thai'),
  district: nonEmptyText,
  address: nonEmptyText,
  phoneNumber: nonEmptyText,
  province: nonEmptyText,
})
export const recipient = v.object({ memberId: v.number(), profileId: v.number(), ...address.entries })

export const carePlan = v.object({
  packageName: v.pipe(
    v.picklist(['Standard', 'Silver', 'Gold']),
    v.transform((name) => name.toLowerCase() as Lowercase<typeof name>),
  ),
  cycle: v.number(),
})
const couponCode = v.nullable(v.string())

const purchase = v.object({
  profileInfo: v.object({ firstName: nonEmptyText, lastName: v.string(), profileId: v.number(), email: v.string() }),
  userPayments: v.object({
    paymentType: v.picklist(['CC', 'QR']),
    cardToken: v.nullable(v.string()),
    totalAmount: v.number(),
  }),
  careMemberInfo: recipient,
  purchaseItem: carePlan,
  couponCode,
})
const changeOfPlan = v.object({ addressInfo: recipient, purchaseItem: carePlan, couponCode })

export const calls = new Hono()
  .post('/api/care/subscriptions/register', async (c) => {
    const { userPayments, careMemberInfo, purchaseItem, couponCode } = await bodyOf(c, purchase)
    const { memberId, profileId, ...address } = careMemberInfo
    const former = inactiveCareMember(memberOf(c), profileId)
    const { paymentType, cardToken, totalAmount } = userPayments
    const price = priceOf(purchaseItem)
    if (price - discountOf(couponCode, price) !== totalAmount) throw new RefusedCall('PRICE_CHANGED')
    const card = cardToken ? cardFromToken(cardToken) : null
    if (paymentType === 'CC' && totalAmount > 0) chargeStoredCard(card)

    // Don't change the subscription before this line, because the checks above can reject the purchase.
    const careMember = former ?? newCareMember(profileId, address)
    Object.assign(careMember, { ...purchaseItem, address, paymentType, isRecurring: true, card, canceledBill: null })
    expireUnpaidBills(careMember.bills)
    const bill = createPeriodBill(careMember, purchaseItem, couponCode)
    careMember.bills.push(bill)
    if (paymentType === 'QR' && totalAmount > 0) issueQrCode(careMember, bill)
    else settleCardPayment(careMember, bill)
    return success(c, subscriptionOf(careMember))
  })
  .post('/api/care/subscriptions/changeAddress', async (c) => {
    const { careMemberId, addressInfo } = await bodyOf(c, v.object({ careMemberId: v.number(), addressInfo: address }))
    ownCareMember(memberOf(c), careMemberId).address = addressInfo
    return success(c)
  })
  .get('/api/care/subscriptions/:id', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    return success(
      c,
      subscriptionOf(careMember, (text) => textIn(requestLanguage(c), text)),
    )
  })
  .post('/api/care/subscriptions/:id/upgrade', async (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const { purchaseItem, couponCode } = await bodyOf(c, changeOfPlan)
    if (!isSubscriptionActive(careMember)) {
      throw new RefusedCall('NOT_SUBSCRIBED', 'There is no active subscription to change.')
    }
    const isHigher = careTiers.indexOf(purchaseItem.packageName) > careTiers.indexOf(careMember.packageName)
    const isImmediateUpgrade =
      isHigher && purchaseItem.cycle === careMember.cycle && pendingCyclesOf(careMember).length > 0
    if (!isImmediateUpgrade) {
      careMember.nextBill = createPeriodBill(careMember, purchaseItem, couponCode)
      return success(c, upgradeRecord(careMember, careMember.nextBill))
    }
    const { bill, figures } = billForUpgrade(careMember, purchaseItem, couponCode)
    careMember.bills.push(bill)
    return success(c, { ...upgradeRecord(careMember, bill), ...figures })
  })
  .post('/api/care/subscriptions/:id/renew', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const type = renew(careMember) ? 'ACTIVE' : 'INACTIVE'
    return success(c, { type, currentBilling: billRecord(careMember, currentBillOf(careMember)) })
  })
  .post('/api/care/subscriptions/:id/cancel', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    if (careMember.canceledBill) throw new RefusedCall('ALREADY_CANCELLED')
    careMember.canceledBill = nextBillOf(careMember)
    expireUnpaidBills(careMember.bills)
    return success(c)
  })
  .get('/api/care/subscriptions/:id/history/:list{current|history}', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const openCycles = openCyclesOf(careMember)
    const isCurrent = c.req.param('list') === 'current'
    const cycles = isCurrent ? openCycles : careMember.cycles.filter((cycle) => !openCycles.includes(cycle)).reverse()
    const recipient = fullNameOf(profileWith(careMember.profileId))
    return success(
      c,
      cycles.map(({ period, ...cycle }) => ({
        ...cycle,
        startDate: thaiDay(cycle.cycleStartDate),
        endDate: thaiDay(cycle.cycleEndDate),
        shippingAddress: `${recipient}\n${formatAddress(careMember)}`,
      })),
    )
  })

export const changes = {
  /**
   * Changes the subscription of a member:
   * - `cardRefused`: The paid period is over, and the bank has declined the next payment.
   * - `qrDue`: The paid period is over, and the member must pay the next bill by QR code.
   * - `ended`: The member has canceled the subscription, and the paid period is over.
   * - `withoutAddress`: The subscription has no delivery address.
   * - `threeYears`: The subscription has long lists of bills and deliveries.
   * - `voucher`: The member has paid with a voucher.
   */
  care: changeEach(v.picklist(careSituations), (email, situation) => {
    applyCareSituation(subscriptionWith(email), situation)
  }),
  /** Delivers the next parcel to the subscribers with these emails. */
  deliveries: change(v.array(v.string()), (emails) => {
    for (const email of emails) {
      const undeliveredCycle = subscriptionWith(email).cycles.find(({ trackingStatus }) => trackingStatus !== 'SUCCESS')
      requireExisting(undeliveredCycle, `parcel for ${email}`).trackingStatus = 'SUCCESS'
    }
  }),
}

function subscriptionWith(email: string): CareMember {
  const family = familyOf(requireExisting(memberWith(email), email))
  const [careMember] = family.flatMap(({ profileId }) => careMemberOfProfile(profileId) ?? [])
  return requireExisting(careMember, `subscription of ${email}`)
}

export function billRecord({ careMemberId, profileId }: CareMember, bill: CareBill | null | undefined) {
  if (!bill) return null
  const { isUpgrade, qrCheckCount, ...record } = bill
  return { ...record, careMemberId, careMemberFullName: fullNameOf(profileWith(profileId)), addOn: null }
}

function upgradeRecord(careMember: CareMember, bill: CareBill) {
  const { isUpgrade, qrCheckCount, ...record } = bill
  return {
    ...record,
    careMemberId: careMember.careMemberId,
    packageCycleId: packageCycleIdOf(bill.packageName, bill.cycleNo),
    discountCoin: 0,
    discountLifetime: 0,
    originalPaidAmount: paidBillOf(careMember)?.totalAmount ?? 0,
    newPackagePriceDiscount: bill.totalDiscount,
    currentCouponId: null,
    token: null,
    billingType: bill.isUpgrade ? 'UPGRADE' : 'CHANGE_PACKAGE',
    updatedAt: bill.createdAt,
    modifiedBy: 'MEMBER',
    activationId: null,
    addOnId: null,
  }
}

/** Returns the inactive subscription of a profile, if there is one. Throws if the subscription is active. */
export function inactiveCareMember(member: Member, profileId: number): CareMember | undefined {
  ownProfile(member, profileId)
  const former = careMemberOfProfile(profileId)
  if (!former || !isSubscriptionActive(former)) return former
  throw new RefusedCall('ALREADY_SUBSCRIBED')
}

export function newCareMember(profileId: number, address: CareMember['address']): CareMember {
  const careMember: CareMember = {
    careMemberId: newId(),
    profileId,
    packageName: 'standard',
    cycle: 1,
    nextBill: null,
    paymentType: 'CC',
    isRecurring: true,
    isConsultComplete: null,
    canceledBill: null,
    address,
    card: null,
    bills: [],
    cycles: [],
  }
  care.members.push(careMember)
  return careMember
}

/** Undoes a cancellation. Returns false if the subscription can't be renewed. */
function renew(careMember: CareMember): boolean {
  if (!paidBillOf(careMember)) return false
  if (careMember.paymentType === 'CC' && !careMember.card) throw new RefusedCall('CARD_REQUIRED')
  careMember.isRecurring = true
  const bill = nextBillOf(careMember)
  careMember.canceledBill = null
  if (isSubscriptionActive(careMember)) return true
  if (!careMember.bills.includes(bill)) careMember.bills.push(bill)
  if (careMember.paymentType === 'QR') issueQrCode(careMember, bill)
  else payByCard(careMember, bill, null)
  return true
}

function nextBillOf(careMember: CareMember): CareBill {
  const current = currentBillOf(careMember)
  if (current && current.billingStatus !== 'SUCCESS') return current
  return careMember.nextBill ?? createPeriodBill(careMember, careMember)
}

export function subscriptionOf(careMember: CareMember, translate: Translate = ({ EN }) => EN) {
  const { careMemberId, profileId, canceledBill } = careMember
  const { kitId, firstName, lastName, shortName, profileImage, isPremium } = accountRecord(profileWith(profileId))
  const paid = paidBillOf(careMember)
  const paymentStatus = paymentStatusOf(careMember)
  const consultation = lastConsultationOf(profileId)
  // Requesting the price of an upgrade also creates this bill, so the member may not have ordered the upgrade.
  const upgrade = careMember.bills.findLast(
    (bill) => bill.isUpgrade && ['PENDING', 'FAILED'].includes(bill.billingStatus),
  )
  const [cycle] = openCyclesOf(careMember)
  return {
    careMember: {
      id: careMemberId,
      kitId,
      profileId,
      packageName: careMember.packageName,
      cycle: careMember.cycle,
      paymentType: careMember.paymentType,
      paymentStatus,
      doctorId: consultation?.doctorInfo ? 1 : null,
      isCurrentPaymentMade: paymentStatus === 'PAID',
      subscriptionStartDate: careMember.bills.find(({ billingStatus }) => billingStatus === 'SUCCESS')
        ?.startBillingDate,
      isConsultComplete: careMember.isConsultComplete,
      isSubscriptionActive: isSubscriptionActive(careMember),
      MemberProfile: { profileId, kitId, firstName, lastName, shortName, profileImage, isPremium },
      ...careMember.address,
      startBillingCycle: paid?.startBillingDate,
      endBillingCycle: paid?.endBillingDate,
      omiseTokenDetail: careMember.card && { last_digits: careMember.card.lastDigits },
      isRecurring: careMember.isRecurring,
    },
    currentBilling: billRecord(careMember, currentBillOf(careMember)),
    successBilling: billRecord(careMember, paid),
    upgradeBill: billRecord(careMember, upgrade),
    currentCycle: cycle && {
      cycleId: cycle.cycleId,
      period: cycle.period,
      cycleStatus: cycle.cycleStatus,
      cycleStartDate: cycle.cycleStartDate,
      cycleEndDate: cycle.cycleEndDate,
      careMemberId,
      shippingDate: cycle.cycleStartDate,
      packageCycleId: packageCycleIdOf(cycle.package, careMember.cycle),
    },
    consultStatus: consultation && {
      ...consultation,
      profileId: undefined,
      date: consultation.date && formatDate(consultation.date, translate),
    },
    lastCancelBilling: canceledBill && {
      billingId: canceledBill.billingId,
      startBillingDate: canceledBill.startBillingDate,
      totalAmount: canceledBill.totalAmount,
      basePrice: canceledBill.basePrice,
      paymentType: canceledBill.paymentType,
      discountCoupon: canceledBill.discountCoupon,
      discountCoin: 0,
      discountLifetime: 0,
    },
  }
}

function formatAddress({ address }: CareMember): string {
  return [address.address, address.subDistrict, address.district, address.province, address.zipCode].join(' ')
}
