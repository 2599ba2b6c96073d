import { carePackages } from '../../session/care_package'
import { bool, enumByName, type Infer, int, lenientThaiDate, model, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { addressData } from './shipping'

export const careQuizCreateAccount = model({
  memberId: int,
  profileId: int,
  username: text,
  fullName: text,
  shortName: text,
  token: text,
})
export type CareQuizCreateAccount = Infer<typeof careQuizCreateAccount>

/** Data for a prefilled checkout. */
export const carePresubscriptionData = model({
  profileId: int,
  memberId: int,
  accountToken: text,
  packageName: enumByName(carePackages),
  cycle: int,
  couponCode: text,
  isConsultComplete: bool,
  address: addressData,
})
export type CarePresubscriptionData = Infer<typeof carePresubscriptionData>

export const careMemberProfile = model({
  profileId: int,
  careMemberId: int,
  firstName: text,
  lastName: text,
  shortName: text,
  profileImage: text,
  cycleStartDate: lenientThaiDate,
  cycleEndDate: lenientThaiDate,
  email: text,
  isPremium: withDefault(bool, false),
  isConsultComplete: bool,
  currentPackage: enumByName(carePackages),
  /** Number of cycles in the subscription. */
  cycleNo: int,
  remainCycle: int,
  isSubscriptionActive: withDefault(bool, false),
  billingStartDate: lenientThaiDate,
  billingEndDate: lenientThaiDate,
  canPurchaseNewSubscription: withDefault(bool, false),
  canPurchaseNewSubscriptionMessage: text,
  ...eachIfReadable({
    kitCode: text,
    currentCycle: int,
  }),
})
export type CareMemberProfile = Infer<typeof careMemberProfile>
