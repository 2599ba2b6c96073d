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
import { careBillingData } from './billing'
import type { CareShippingAddress } from './shipping'

const carePaymentStatuses = ['PENDING', 'FAILED', 'EXPIRED', 'PAID'] as const
export type CarePaymentStatus = (typeof carePaymentStatuses)[number]

const consultStatuses = ['INITIAL', 'PENDING', 'APPROVED', 'DECLINED', 'FOLLOWUP', 'SUCCESS'] as const
export type ConsultStatus = (typeof consultStatuses)[number]

export const careCycleStatuses = ['PENDING', 'SHIPPING', 'ONGOING', 'FINISH', 'CANCELED'] as const

/** Who gets the supplements, where, and how they are paid. */
export const careSubscriptionMember = model({
  id: int,
  kitId: int,
  profileId: int,
  packageName: enumByName(carePackages),
  /** How many months are paid at once. */
  cycle: int,
  paymentType: enumByText(paymentTypes),
  paymentStatus: enumByName(carePaymentStatuses),
  doctorId: int,
  /** Null as long as nothing was paid. */
  isConsultComplete: bool,
  isCurrentPaymentMade: bool,
  isSubscriptionActive: bool,
  subscriptionStartDate: lenientThaiDate,
  memberProfile: fromKey(
    'MemberProfile',
    model({
      profileId: int,
      kitId: int,
      firstName: text,
      lastName: text,
      shortName: text,
      profileImage: text,
      isPremium: withDefault(bool, false),
    }),
  ),
  address: text,
  subDistrict: text,
  district: text,
  province: text,
  zipCode: text,
  country: text,
  phoneNumber: text,
  startBillingCycle: lenientThaiDate,
  endBillingCycle: lenientThaiDate,
  /** The card that pays the bills to come. */
  omiseTokenDetail: model({ lastDigits: fromKey('last_digits', text) }),
  isRecurring: bool,
})
export type CareSubscriptionMember = Infer<typeof careSubscriptionMember>
export function shippingAddressOf({ phoneNumber, ...member }: CareSubscriptionMember): CareShippingAddress {
  const { address, subDistrict, district, province, zipCode } = member
  return { address, subDistrict, district, province, zipCode, phone: phoneNumber }
}

/** One month of supplements. */
const careCycleData = model({
  cycleId: int,
  careMemberId: int,
  period: int,
  cycleStatus: enumByName(careCycleStatuses),
  cycleStartDate: lenientThaiDate,
  cycleEndDate: lenientThaiDate,
  shippingDate: lenientThaiDate,
  packageCycleId: int,
})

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
  billingId: int,
  startBillingDate: text,
  totalAmount: int,
  discountCoupon: num,
  discountCoin: num,
  discountLifetime: num,
  basePrice: int,
  paymentType: text,
})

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
