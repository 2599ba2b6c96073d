import { Hono } from 'hono'
import * as v from 'valibot'
import {
  billForMonths,
  billForUpgrade,
  cardOfToken,
  discountOf,
  dropOpenBills,
  issueQrCode,
  payByCard,
  paymentStatusOf,
  priceOf,
  settle,
  takeMoney,
  waitingCyclesOf,
} from '../care_billing'
import {
  type CareBill,
  type CareMember,
  careMemberOfProfile,
  currentBillOf,
  isSubscriptionActive,
  openCyclesOf,
  ownCareMember,
  paidBillOf,
} from '../care_members'
import { type Area, bodyOf, memberOf, Refusal, success } from '../replies'
import { carePackages, type World } from '../world'
import { accountOf, ownProfile } from './profiles'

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
const recipient = v.object({ memberId: v.number(), profileId: v.number(), ...address.entries })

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
const change = v.object({ addressInfo: recipient, purchaseItem: carePlan, couponCode })

/** Care subscriptions from the purchase to the last parcel. */
export const careSubscriptionArea: Area = (world) =>
  new Hono()
    .post('/api/care/subscriptions/register', async (c) => {
      const member = memberOf(world, c)
      const { userPayments, careMemberInfo, purchaseItem, couponCode } = await bodyOf(c, purchase)
      const { memberId, profileId, ...address } = careMemberInfo
      ownProfile(world, member, profileId)
      const former = careMemberOfProfile(world, profileId)
      if (former && isSubscriptionActive(former)) {
        throw new Refusal('ALREADY_SUBSCRIBED', 'This profile already has a Care subscription.')
      }
      const { paymentType, cardToken, totalAmount } = userPayments
      const price = priceOf(purchaseItem)
      if (price - discountOf(couponCode, price) !== totalAmount) {
        throw new Refusal('PRICE_CHANGED', 'The price has changed. Please check your order again.')
      }
      const card = cardToken ? cardOfToken(world, cardToken) : null
      if (paymentType === 'CC' && totalAmount > 0) takeMoney(card)

      // Nothing is kept of a purchase that was refused.
      const careMember = former ?? newCareMember(world, profileId, address)
      Object.assign(careMember, { ...purchaseItem, address, paymentType, card, cancelledBill: null })
      dropOpenBills(careMember)
      const bill = billForMonths(world, careMember, purchaseItem, couponCode)
      careMember.bills.push(bill)
      if (paymentType === 'QR' && totalAmount > 0) issueQrCode(world, careMember, bill)
      else settle(world, careMember, bill)
      return success(c, subscriptionOf(world, careMember))
    })
    .post('/api/care/subscriptions/changeAddress', async (c) => {
      const { careMemberId, addressInfo } = await bodyOf(
        c,
        v.object({ careMemberId: v.number(), addressInfo: address }),
      )
      ownCareMember(world, memberOf(world, c), careMemberId).address = addressInfo
      return success(c)
    })
    .get('/api/care/subscriptions/:id', (c) =>
      success(c, subscriptionOf(world, ownCareMember(world, memberOf(world, c), Number(c.req.param('id'))))),
    )
    .post('/api/care/subscriptions/:id/upgrade', async (c) => {
      const careMember = ownCareMember(world, memberOf(world, c), Number(c.req.param('id')))
      const { purchaseItem, couponCode } = await bodyOf(c, change)
      if (!isSubscriptionActive(careMember)) {
        throw new Refusal('NOT_SUBSCRIBED', 'There is no active subscription to change.')
      }
      const isHigher = carePackages.indexOf(purchaseItem.packageName) > carePackages.indexOf(careMember.packageName)
      const isNow = isHigher && purchaseItem.cycle === careMember.cycle && waitingCyclesOf(careMember).length > 0
      if (!isNow) {
        careMember.nextBill = billForMonths(world, careMember, purchaseItem, couponCode)
        return success(c, { ...billAnswer(careMember.nextBill), billingType: 'NEXT_BILLING' })
      }
      const { bill, figures } = billForUpgrade(world, careMember, purchaseItem, couponCode)
      careMember.bills = [...careMember.bills.filter((other) => !isQuote(other)), bill]
      return success(c, { ...billAnswer(bill), ...figures, billingType: 'UPGRADE_NOW' })
    })
    .post('/api/care/subscriptions/:id/renew', (c) => {
      const careMember = ownCareMember(world, memberOf(world, c), Number(c.req.param('id')))
      const type = renew(world, careMember) ? 'ACTIVE' : 'INACTIVE'
      return success(c, { type, currentBilling: billAnswer(currentBillOf(careMember)) })
    })
    .post('/api/care/subscriptions/:id/cancel', (c) => {
      const careMember = ownCareMember(world, memberOf(world, c), Number(c.req.param('id')))
      if (careMember.cancelledBill) {
        throw new Refusal('ALREADY_CANCELLED', 'This subscription has already been cancelled.')
      }
      careMember.cancelledBill = nextBillOf(world, careMember)
      dropOpenBills(careMember)
      return success(c)
    })
    .get('/api/care/subscriptions/:id/history/:list{current|history}', (c) => {
      const careMember = ownCareMember(world, memberOf(world, c), Number(c.req.param('id')))
      const open = openCyclesOf(careMember)
      const isCurrent = c.req.param('list') === 'current'
      const cycles = isCurrent ? open : careMember.cycles.filter((cycle) => !open.includes(cycle)).reverse()
      const recipient = world.profiles.find(({ profileId }) => profileId === careMember.profileId)
      return success(
        c,
        cycles.map(({ period, shippingDate, ...cycle }) => ({
          ...cycle,
          startDate: cycle.cycleStartDate,
          endDate: cycle.cycleEndDate,
          shippingAddress: `${recipient?.firstName} ${recipient?.lastName}\n${oneLine(careMember)}`,
        })),
      )
    })

export function billAnswer(bill: CareBill | null | undefined) {
  if (!bill) return null
  const { isUpgrade, checks, ...answer } = bill
  return answer
}

function newCareMember(world: World, profileId: number, address: CareMember['address']): CareMember {
  const careMember: CareMember = {
    careMemberId: world.nextId++,
    profileId,
    packageName: 'standard',
    cycle: 1,
    nextBill: null,
    paymentType: 'CC',
    isConsultComplete: null,
    cancelledBill: null,
    address,
    card: null,
    bills: [],
    cycles: [],
  }
  world.careMembers.push(careMember)
  return careMember
}

/** Goes on with the months that are paid, or with new ones and their bill; false when nothing was ever paid. */
function renew(world: World, careMember: CareMember): boolean {
  if (!paidBillOf(careMember)) return false
  const bill = nextBillOf(world, careMember)
  careMember.cancelledBill = null
  if (isSubscriptionActive(careMember)) return true
  if (!careMember.bills.includes(bill)) careMember.bills.push(bill)
  if (careMember.paymentType === 'QR') issueQrCode(world, careMember, bill)
  else payByCard(world, careMember, bill, null)
  return true
}

function nextBillOf(world: World, careMember: CareMember): CareBill {
  const current = currentBillOf(careMember)
  if (current && current.billingStatus !== 'SUCCESS') return current
  return careMember.nextBill ?? billForMonths(world, careMember, careMember)
}

/** The price of an upgrade that somebody has only looked at. */
function isQuote({ isUpgrade, billingStatus, qrLink }: CareBill): boolean {
  return isUpgrade && billingStatus === 'PENDING' && qrLink === null
}

function subscriptionOf(world: World, careMember: CareMember) {
  const { careMemberId, profileId, cancelledBill } = careMember
  const profile = world.profiles.find((other) => other.profileId === profileId)
  const account = profile && accountOf(world, profile)
  const paid = paidBillOf(careMember)
  const paymentStatus = paymentStatusOf(careMember)
  const consultation = world.consultations.findLast((other) => other.profileId === profileId)
  const upgrade = careMember.bills.findLast(
    (bill) => bill.isUpgrade && !isQuote(bill) && ['PENDING', 'FAILED'].includes(bill.billingStatus),
  )
  const [cycle] = openCyclesOf(careMember)
  return {
    careMember: {
      id: careMemberId,
      kitId: account?.kitId,
      profileId,
      packageName: careMember.packageName,
      cycle: careMember.cycle,
      paymentType: careMember.paymentType,
      paymentStatus,
      doctorId: consultation?.doctorInfo ? 1 : null,
      isConsultComplete: careMember.isConsultComplete,
      isCurrentPaymentMade: paymentStatus === 'PAID',
      isSubscriptionActive: isSubscriptionActive(careMember),
      subscriptionStartDate: careMember.bills.find(({ billingStatus }) => billingStatus === 'SUCCESS')
        ?.startBillingDate,
      MemberProfile: account,
      ...careMember.address,
      startBillingCycle: paid?.startBillingDate,
      endBillingCycle: paid?.endBillingDate,
      omiseTokenDetail: careMember.card && { last_digits: careMember.card.lastDigits },
      isRecurring: true,
    },
    currentBilling: billAnswer(currentBillOf(careMember)),
    successBilling: billAnswer(paid),
    upgradeBill: billAnswer(upgrade),
    currentCycle: cycle && { ...cycle, careMemberId },
    consultStatus: consultation ?? null,
    lastCancelBilling: billAnswer(cancelledBill),
  }
}

function oneLine({ address }: CareMember): string {
  return [address.address, address.subDistrict, address.district, address.province, address.zipCode].join(' ')
}
