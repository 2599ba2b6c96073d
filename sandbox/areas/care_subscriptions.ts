import { Hono } from 'hono'
import * as v from 'valibot'
import type { CareBill, CareMember } from '../data/care_members'
import { careTiers, packageCycleIdOf } from '../data/care_packages'
import { dayIn, type Say, textIn } from '../data/localized'
import type { Member } from '../data/people'
import { bodyOf, RefusedCall, success } from '../replies'
import { thaiDay } from '../thai_midnight'
import { accountOf } from '../world/account_record'
import { memberOf, memberWith } from '../world/accounts'
import {
  billForMonths,
  billForUpgrade,
  cardOfToken,
  cardPayments,
  discountOf,
  dropOpenBills,
  issueQrCode,
  payByCard,
  paymentStatusOf,
  priceOf,
  settle,
  takeMoney,
  waitingCyclesOf,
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
import { careSituations, changeCareMember } from '../world/care_situations'
import { change, changeEach, existing } from '../world/changes'
import { newId } from '../world/parts'
import { familyOf, fullNameOf, ownProfile, profileWith } from '../world/profiles'

const filled = v.pipe(v.string(), v.trim(), v.nonEmpty())
/** Supplements go to addresses in Thailand only. */
const address = v.object({
  zipCode: v.pipe(v.string(), v.regex(/^\d{5}$/)),
  subDistrict: filled,
  country: v.literal('thai'),
  district: filled,
  address: filled,
  phoneNumber: filled,
  province: filled,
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
  profileInfo: v.object({ firstName: filled, lastName: v.string(), profileId: v.number(), email: v.string() }),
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

/** Care subscriptions from the purchase to the last parcel. */
export const calls = new Hono()
  .post('/api/care/subscriptions/register', async (c) => {
    const { userPayments, careMemberInfo, purchaseItem, couponCode } = await bodyOf(c, purchase)
    const { memberId, profileId, ...address } = careMemberInfo
    const former = formerCareMember(memberOf(c), profileId)
    const { paymentType, cardToken, totalAmount } = userPayments
    const price = priceOf(purchaseItem)
    if (price - discountOf(couponCode, price) !== totalAmount) throw new RefusedCall('PRICE_CHANGED')
    const card = cardToken ? cardOfToken(cardToken) : null
    if (paymentType === 'CC' && totalAmount > 0) takeMoney(card)

    // Nothing is kept of a purchase that was refused.
    const careMember = former ?? newCareMember(profileId, address)
    Object.assign(careMember, { ...purchaseItem, address, paymentType, isRecurring: true, card, cancelledBill: null })
    dropOpenBills(careMember)
    const bill = billForMonths(careMember, purchaseItem, couponCode)
    careMember.bills.push(bill)
    if (paymentType === 'QR' && totalAmount > 0) issueQrCode(careMember, bill)
    else if (!cardPayments.areDelayed) settle(careMember, bill)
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
      subscriptionOf(careMember, (text) => textIn(c.req.header('language'), text)),
    )
  })
  .post('/api/care/subscriptions/:id/upgrade', async (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const { purchaseItem, couponCode } = await bodyOf(c, changeOfPlan)
    if (!isSubscriptionActive(careMember)) {
      throw new RefusedCall('NOT_SUBSCRIBED', 'There is no active subscription to change.')
    }
    const isHigher = careTiers.indexOf(purchaseItem.packageName) > careTiers.indexOf(careMember.packageName)
    const isNow = isHigher && purchaseItem.cycle === careMember.cycle && waitingCyclesOf(careMember).length > 0
    if (!isNow) {
      careMember.nextBill = billForMonths(careMember, purchaseItem, couponCode)
      return success(c, upgradeAnswer(careMember, careMember.nextBill))
    }
    const { bill, figures } = billForUpgrade(careMember, purchaseItem, couponCode)
    careMember.bills = [...careMember.bills.filter((other) => !other.isQuote), bill]
    return success(c, { ...upgradeAnswer(careMember, bill), ...figures })
  })
  .post('/api/care/subscriptions/:id/renew', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const type = renew(careMember) ? 'ACTIVE' : 'INACTIVE'
    return success(c, { type, currentBilling: billAnswer(careMember, currentBillOf(careMember)) })
  })
  .post('/api/care/subscriptions/:id/cancel', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    if (careMember.cancelledBill) throw new RefusedCall('ALREADY_CANCELLED')
    careMember.cancelledBill = nextBillOf(careMember)
    dropOpenBills(careMember)
    return success(c)
  })
  .get('/api/care/subscriptions/:id/history/:list{current|history}', (c) => {
    const careMember = ownCareMember(memberOf(c), Number(c.req.param('id')))
    const open = openCyclesOf(careMember)
    const isCurrent = c.req.param('list') === 'current'
    const cycles = isCurrent ? open : careMember.cycles.filter((cycle) => !open.includes(cycle)).reverse()
    const recipient = fullNameOf(profileWith(careMember.profileId))
    return success(
      c,
      cycles.map(({ period, ...cycle }) => ({
        ...cycle,
        startDate: thaiDay(cycle.cycleStartDate),
        endDate: thaiDay(cycle.cycleEndDate),
        shippingAddress: `${recipient}\n${oneLine(careMember)}`,
      })),
    )
  })

export const changes = {
  /**
   * By e-mail, for a member with a Care subscription whose paid months are just over: the bank has refused the card,
   * a QR code is to be paid, or the member had cancelled. Or the address is missing, or it began three years earlier, or
   * a voucher has paid for the current months.
   */
  care: changeEach(v.picklist(careSituations), (email, situation) => {
    changeCareMember(subscriptionWith(email), situation)
  }),
  /** E-mails of Care members whose next parcel has arrived. */
  deliveries: change(v.array(v.string()), (emails) => {
    for (const email of emails) {
      const waiting = subscriptionWith(email).cycles.find(({ trackingStatus }) => trackingStatus !== 'SUCCESS')
      existing(waiting, `parcel for ${email}`).trackingStatus = 'SUCCESS'
    }
  }),
}

function subscriptionWith(email: string): CareMember {
  const family = familyOf(existing(memberWith(email), email))
  const [careMember] = family.flatMap(({ profileId }) => careMemberOfProfile(profileId) ?? [])
  return existing(careMember, `subscription of ${email}`)
}

export function billAnswer({ careMemberId, profileId }: CareMember, bill: CareBill | null | undefined) {
  if (!bill) return null
  const { isUpgrade, isQuote, checks, ...answer } = bill
  return { ...answer, careMemberId, careMemberFullName: fullNameOf(profileWith(profileId)), addOn: null }
}

/** What a change of the package costs, with all that goes into the price. */
function upgradeAnswer(careMember: CareMember, bill: CareBill) {
  return {
    ...billAnswer(careMember, bill),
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

/** Who subscribes anew; nobody has two subscriptions at once. */
export function formerCareMember(member: Member, profileId: number): CareMember | undefined {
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
    cancelledBill: null,
    address,
    card: null,
    bills: [],
    cycles: [],
  }
  care.members.push(careMember)
  return careMember
}

/** Goes on with the months that are paid, or with new ones and their bill; false when nobody knows how to pay them. */
function renew(careMember: CareMember): boolean {
  if (!paidBillOf(careMember) || (careMember.paymentType === 'CC' && !careMember.card)) return false
  careMember.isRecurring = true
  const bill = nextBillOf(careMember)
  careMember.cancelledBill = null
  if (isSubscriptionActive(careMember)) return true
  if (!careMember.bills.includes(bill)) careMember.bills.push(bill)
  if (careMember.paymentType === 'QR') issueQrCode(careMember, bill)
  else payByCard(careMember, bill, null)
  return true
}

function nextBillOf(careMember: CareMember): CareBill {
  const current = currentBillOf(careMember)
  if (current && current.billingStatus !== 'SUCCESS') return current
  return careMember.nextBill ?? billForMonths(careMember, careMember)
}

export function subscriptionOf(careMember: CareMember, say: Say = ({ EN }) => EN) {
  const { careMemberId, profileId, cancelledBill } = careMember
  const account = accountOf(profileWith(profileId))
  const paid = paidBillOf(careMember)
  const paymentStatus = paymentStatusOf(careMember)
  const consultation = lastConsultationOf(profileId)
  const upgrade = careMember.bills.findLast(
    (bill) => bill.isUpgrade && !bill.isQuote && ['PENDING', 'FAILED'].includes(bill.billingStatus),
  )
  const [cycle] = openCyclesOf(careMember)
  return {
    careMember: {
      id: careMemberId,
      kitId: account.kitId,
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
      MemberProfile: account,
      ...careMember.address,
      startBillingCycle: paid?.startBillingDate,
      endBillingCycle: paid?.endBillingDate,
      omiseTokenDetail: careMember.card && { last_digits: careMember.card.lastDigits },
      isRecurring: careMember.isRecurring,
    },
    currentBilling: billAnswer(careMember, currentBillOf(careMember)),
    successBilling: billAnswer(careMember, paid),
    upgradeBill: billAnswer(careMember, upgrade),
    currentCycle: cycle && {
      ...cycle,
      careMemberId,
      shippingDate: cycle.cycleStartDate,
      packageCycleId: packageCycleIdOf(cycle.package, careMember.cycle),
    },
    consultStatus: consultation ? { ...consultation, date: consultation.date && dayIn(consultation.date, say) } : null,
    lastCancelBilling: cancelledBill && {
      ...billAnswer(careMember, cancelledBill),
      discountCoin: 0,
      discountLifetime: 0,
    },
  }
}

function oneLine({ address }: CareMember): string {
  return [address.address, address.subDistrict, address.district, address.province, address.zipCode].join(' ')
}
