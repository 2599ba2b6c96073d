import { carePackages } from '../../session/care_package'
import { bool, enumByName, type Infer, int, lenientThaiDate, model, text, withDefault } from '../fields'
import { eachIfReadable } from '../readable_fields'
import { addressData } from './shipping'

/** The account that somebody has just made on the way into Care, and the token to go on with. */
export const careQuizCreateAccount = model({
  memberId: int,
  profileId: int,
  username: text,
  fullName: text,
  shortName: text,
  token: text,
})
export type CareQuizCreateAccount = Infer<typeof careQuizCreateAccount>

/** A checkout that the operator has prepared for one person. */
export const carePresubscriptionData = model({
  profileId: int,
  memberId: int,
  /** Signs in to the account that the checkout was prepared for. */
  accountToken: text,
  packageName: enumByName(carePackages),
  cycle: int,
  couponCode: text,
  isConsultComplete: bool,
  address: addressData,
})
export type CarePresubscriptionData = Infer<typeof carePresubscriptionData>

/** A person of the account, and how far the Care subscription of that person has come. */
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
  /** How many cycles the plan has. */
  cycleNo: int,
  /** How many are left. */
  remainCycle: int,
  isSubscriptionActive: withDefault(bool, false),
  billingStartDate: lenientThaiDate,
  billingEndDate: lenientThaiDate,
  canPurchaseNewSubscription: withDefault(bool, false),
  /** Why not. */
  canPurchaseNewSubscriptionMessage: text,
  ...eachIfReadable({
    kitCode: text,
    /** Which cycle of the plan runs now. */
    currentCycle: int,
  }),
})
export type CareMemberProfile = Infer<typeof careMemberProfile>
