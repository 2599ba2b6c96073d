import { Hono } from 'hono'
import * as v from 'valibot'
import { daysPerCycle } from '../data/care_members'
import { carePackages, packageCycleIdOf } from '../data/care_packages'
import { type CareVoucher, careVouchers } from '../data/care_vouchers'
import { bodyOf, RefusedCall, success } from '../replies'
import { thaiMidnight } from '../thai_midnight'
import { memberOf } from '../world/accounts'
import { createPeriodBill, expireUnpaidBills, markBillPaid } from '../world/care_billing'
import { resettableState } from '../world/resettable_state'
import { inactiveCareMember, newCareMember, recipient } from './care_subscriptions'

const vouchers = resettableState(() => ({ byCode: careVouchers() }))

const activationCode = v.pipe(v.string(), v.regex(/^[A-Z0-9]+$/))
const activation = v.object({ activationCode, profileId: v.number(), careMemberInfo: recipient })

export const calls = new Hono()
  .post('/api/care/activation/validate', async (c) => {
    const body = await bodyOf(c, v.object({ activationCode }))
    const voucher = unusedVoucher(body.activationCode)
    const { salesChannel } = voucher
    return success(c, {
      activationCodeDetail: { salesChannel, status: 'ACTIVE' },
      packageDetail: packageDetailOf(voucher),
    })
  })
  .post('/api/care/activation/apply', async (c) => {
    const { activationCode, profileId, careMemberInfo } = await bodyOf(c, activation)
    const { memberId, profileId: _, ...address } = careMemberInfo
    const former = inactiveCareMember(memberOf(c), profileId)
    const voucher = unusedVoucher(activationCode)
    const { salesChannel, packageName, cycleNo } = voucher

    voucher.isUsed = true
    const careMember = former ?? newCareMember(profileId, address)
    Object.assign(careMember, { packageName, address, isRecurring: false, card: null, canceledBill: null })
    expireUnpaidBills(careMember.bills)
    const bill = createPeriodBill(careMember, { packageName, cycle: cycleNo }, null, 0)
    careMember.bills.push(bill)
    markBillPaid(careMember, bill)
    // If the app sells no plan with this number of cycles, the next bill is for one cycle.
    const isOnOffer = carePackages.some(({ name, cycle }) => {
      return name === packageName && cycle.some((plan) => plan.cycle === cycleNo)
    })
    if (!isOnOffer) careMember.cycle = 1
    return success(c, {
      activationDetail: { salesChannel, status: 'USED' },
      packageDetail: packageDetailOf(voucher),
      careMemberId: careMember.careMemberId,
    })
  })

function unusedVoucher(code: string): CareVoucher {
  const voucher = vouchers.byCode.get(code)
  if (!voucher) throw new RefusedCall('CODE_NOT_FOUND', 'This code does not exist.')
  if (voucher.isUsed) throw new RefusedCall('CODE_ALREADY_USED', 'This code has already been used.')
  if (voucher.isExpired) throw new RefusedCall('CODE_EXPIRED', 'This code has expired.')
  return voucher
}

function packageDetailOf({ packageName, cycleNo, price, isWithoutDates }: CareVoucher) {
  return {
    packageCycleId: packageCycleIdOf(packageName, cycleNo),
    packageName,
    cycleNo,
    price,
    cycleStartDate: isWithoutDates ? null : thaiMidnight(),
    cycleEndDate: isWithoutDates ? null : thaiMidnight(cycleNo * daysPerCycle - 1),
  }
}
