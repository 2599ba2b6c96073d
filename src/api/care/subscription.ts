import { deepEqual } from '../../core/deep_equal'
import { carePackages, paymentTypes } from '../../session/care_package'
import {
  bool,
  enumByName,
  enumByText,
  fromKey,
  type Infer,
  int,
  lenientDate,
  lenientThaiDate,
  model,
  num,
  text,
  withDefault,
} from '../fields'
import { eachIfReadable } from '../readable_fields'
import { type CareBillingData, careBillingData } from './billing'
import type { CareShippingAddress } from './shipping'

const carePaymentStatuses = ['PENDING', 'FAILED', 'EXPIRED', 'PAID'] as const
export type CarePaymentStatus = (typeof carePaymentStatuses)[number]

const consultStatuses = ['INITIAL', 'PENDING', 'APPROVED', 'DECLINED', 'FOLLOWUP', 'SUCCESS'] as const
export type ConsultStatus = (typeof consultStatuses)[number]

export const careCycleStatuses = ['PENDING', 'SHIPPING', 'ONGOING', 'FINISH', 'CANCELED'] as const
export type CareCycleStatus = (typeof careCycleStatuses)[number]

/** Who gets the supplements, where, and how they are paid. */
export const careSubscriptionMember = model({
  id: int,
  profileId: int,
  packageName: enumByName(carePackages),
  /** How many months are paid at once. */
  cycle: int,
  paymentType: enumByText(paymentTypes),
  paymentStatus: enumByName(carePaymentStatuses),
  /** Null as long as nothing was paid. */
  isConsultComplete: bool,
  isSubscriptionActive: bool,
  memberProfile: fromKey(
    'MemberProfile',
    model({
      profileId: int,
      firstName: text,
      lastName: text,
      ...eachIfReadable({ kitId: int, shortName: text, profileImage: text, isPremium: withDefault(bool, false) }),
    }),
  ),
  address: text,
  subDistrict: text,
  district: text,
  province: text,
  zipCode: text,
  phoneNumber: text,
  startBillingCycle: lenientThaiDate,
  endBillingCycle: lenientThaiDate,
  /** The card that pays the bills to come. */
  omiseTokenDetail: model({ lastDigits: fromKey('last_digits', text) }),
  isRecurring: bool,
  ...eachIfReadable({
    kitId: int,
    doctorId: int,
    isCurrentPaymentMade: bool,
    subscriptionStartDate: lenientThaiDate,
    country: text,
  }),
})
export type CareSubscriptionMember = Infer<typeof careSubscriptionMember>

export function shippingAddressOf({ phoneNumber, ...member }: CareSubscriptionMember): CareShippingAddress {
  const { address, subDistrict, district, province, zipCode } = member
  return { address, subDistrict, district, province, zipCode, phone: phoneNumber }
}
export type CareSubscriptionMemberProfile = NonNullable<CareSubscriptionMember['memberProfile']>
export type CareOmiseTokenDetail = NonNullable<CareSubscriptionMember['omiseTokenDetail']>

/** One month of supplements. */
const careCycleData = model({
  cycleStatus: enumByName(careCycleStatuses),
  ...eachIfReadable({
    cycleId: int,
    careMemberId: int,
    /** Its number in the plan. */
    period: int,
    cycleStartDate: lenientThaiDate,
    cycleEndDate: lenientThaiDate,
    shippingDate: lenientThaiDate,
    packageCycleId: int,
  }),
})
export type CareCycleData = Infer<typeof careCycleData>

/** The consultation with a doctor. Day and times are texts to show; `scheduleDate` is the moment itself. */
const careConsultStatusData = model({
  consultId: int,
  status: enumByName(consultStatuses),
  startAt: text,
  endAt: text,
  date: text,
  scheduleDate: lenientDate,
  meetingLink: text,
  isArchive: bool,
  doctorInfo: model({ name: text, image: text }),
})
export type CareConsultStatusData = Infer<typeof careConsultStatusData>

/** What would have been paid next, had the subscription not been cancelled. */
const lastCancelBilling = model({
  totalAmount: int,
  ...eachIfReadable({
    billingId: int,
    startBillingDate: text,
    discountCoupon: num,
    discountCoin: num,
    discountLifetime: num,
    basePrice: int,
    paymentType: text,
  }),
})
export type LastCancelBilling = Infer<typeof lastCancelBilling>

/** All that the server knows of one Care subscription. */
export const careSubscriptionData = model({
  careMember: careSubscriptionMember,
  currentBilling: careBillingData,
  successBilling: careBillingData,
  /** For a higher package in the months that are already paid. */
  upgradeBill: careBillingData,
  currentCycle: careCycleData,
  consultStatus: careConsultStatusData,
  lastCancelBilling,
})
export type CareSubscriptionData = Infer<typeof careSubscriptionData>

/**
 * The paid bill for the current months, also if a QR code was paid that had been replaced. The last bill of an earlier
 * subscription does not count.
 */
export function paidBillOf({ successBilling, currentBilling }: CareSubscriptionData): CareBillingData | null {
  const isCurrent = !currentBilling || deepEqual(successBilling?.startBillingDate, currentBilling.startBillingDate)
  return isCurrent ? successBilling : null
}
