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
import { readBody } from '../reply'
import { careBillingData } from './billing'
import type { CareMemberProfile } from './registration'
import type { CareShippingAddress } from './shipping'

const carePaymentStatuses = ['PENDING', 'FAILED', 'EXPIRED', 'PAID'] as const
export type CarePaymentStatus = (typeof carePaymentStatuses)[number]

const consultStatuses = ['INITIAL', 'PENDING', 'APPROVED', 'DECLINED', 'FOLLOWUP', 'SUCCESS'] as const
export type ConsultStatus = (typeof consultStatuses)[number]

export const careCycleStatuses = ['PENDING', 'SHIPPING', 'ONGOING', 'FINISH', 'CANCELED'] as const
export type CareCycleStatus = (typeof careCycleStatuses)[number]

export const careSubscriptionMember = model({
  id: int,
  profileId: int,
  packageName: enumByName(carePackages),
  /** Number of months per payment. */
  cycle: int,
  paymentType: enumByText(paymentTypes),
  paymentStatus: enumByName(carePaymentStatuses),
  /** Null until the first payment. */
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
  /** The saved card for future bills. */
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

/** Creates the record of a member from the profile. All other fields are null. */
export const memberOfProfile = (profile: CareMemberProfile): CareSubscriptionMember =>
  readBody(careSubscriptionMember)({ ...profile, id: profile.careMemberId, MemberProfile: profile })

export function shippingAddressOf({ phoneNumber, ...member }: CareSubscriptionMember): CareShippingAddress {
  const { address, subDistrict, district, province, zipCode } = member
  return { address, subDistrict, district, province, zipCode, phone: phoneNumber }
}
export type CareSubscriptionMemberProfile = NonNullable<CareSubscriptionMember['memberProfile']>
export type CareOmiseTokenDetail = NonNullable<CareSubscriptionMember['omiseTokenDetail']>

const careCycleData = model({
  cycleStatus: enumByName(careCycleStatuses),
  ...eachIfReadable({
    cycleId: int,
    careMemberId: int,
    /** 1 for the first cycle of a bill, 2 for the second cycle … */
    period: int,
    cycleStartDate: lenientThaiDate,
    cycleEndDate: lenientThaiDate,
    shippingDate: lenientThaiDate,
    packageCycleId: int,
  }),
})
export type CareCycleData = Infer<typeof careCycleData>

/** `date`, `startAt` and `endAt` are texts for the user. Use `scheduleDate` for calculations. */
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

/** The bill that the server canceled together with the subscription. */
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

export const careSubscriptionData = model({
  careMember: careSubscriptionMember,
  currentBilling: careBillingData,
  successBilling: careBillingData,
  upgradeBill: careBillingData,
  currentCycle: careCycleData,
  consultStatus: careConsultStatusData,
  lastCancelBilling,
})
export type CareSubscriptionData = Infer<typeof careSubscriptionData>
