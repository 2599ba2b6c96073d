import { readDate, type ServerDate } from '../../core/server_date'
import { carePackages } from '../../session/care_package'
import type { AnalyticsInputModel } from '../../telemetry/analytics_repository'
import {
  bool,
  enumByName,
  type Infer,
  int,
  listOf,
  model,
  num,
  serverDate,
  serverMoment,
  text,
  withDefault,
} from '../fields'
import { eachIfReadable } from '../readable_fields'

/** An origin that a person can choose in the profile. */
const ethnicityData = model({ id: int, name: text })
export type EthnicityData = Infer<typeof ethnicityData>

/** The choices, and how many of them a person must and may take. */
export const ethnicityChoices = model({
  ethnicity: listOf(ethnicityData),
  max: withDefault(int, 2),
  ...eachIfReadable({ min: withDefault(int, 1) }),
})
export type EthnicityResponse = Infer<typeof ethnicityChoices>

/** One profile of a member. A member has one for each person of the family. */
export const account = model({
  memberId: int,
  careMemberId: int,
  carePackage: enumByName(carePackages),
  profileId: int,
  /** The e-mail address with which the member signs in. */
  username: text,
  firstName: text,
  lastName: text,
  shortName: text,
  /** Stands in the QR code that partner cafes read. */
  personalizedToken: text,
  gender: text,
  biologicalSex: text,
  bloodGroup: text,
  email: text,
  birthDate: serverDate,
  height: num,
  weight: num,
  ethnicity: listOf(ethnicityData),
  phone: text,
  profileImage: text,
  kitId: int,
  kitCode: text,
  updatedAt: serverMoment,
  isMainKit: withDefault(bool, false),
  /** How far the laboratory is. */
  kitStatus: text,
  notifications: model({ unread: int }),
  isPremium: withDefault(bool, false),
  packageId: int,
  packageName: text,
  canUpgradePackage: withDefault(bool, false),
  couponCode: text,
  partnerIds: listOf(int),
  partner: model({ partnerName: text, bannerUrl: text, bannerBgUrl: text }),
  isQuizDone: withDefault(bool, false),
  referralLink: text,
  coinAmount: num,
  referralContent: text,
  ...eachIfReadable({
    /** "admin" for the operator's own people. */
    role: text,
    address: text,
    createdAt: serverMoment,
    isEmailVerified: withDefault(bool, false),
  }),
})
export type Account = Infer<typeof account>
export type AccountPartnerData = NonNullable<Account['partner']>

/** Pictures are kept by their address, so a photo gets a new one whenever its profile has changed. */
export function photoAddress({ profileImage, updatedAt }: Pick<Account, 'profileImage' | 'updatedAt'>): string | null {
  const time = updatedAt && new Date(updatedAt.moment).toISOString().replace('T', ' ')
  return profileImage && `${profileImage}${profileImage.includes('?') ? '&' : '?'}t=${time}`
}

/** The same as the servers know it. */
export const photoWithoutTime = (address: string | null): string | null => address?.replace(/[?&]t=[^?&]*$/, '') ?? null

/** What analytics may know of the person. */
export function analyticsOf(profile: Account): AnalyticsInputModel {
  const { birthDate, gender, biologicalSex, bloodGroup, weight, height, packageName, kitId } = profile
  return {
    birthDate,
    profileGender: gender,
    biologicalSex,
    bloodGroup,
    weight,
    height,
    kitPackageName: packageName,
    hasKit: kitId === null ? 'false' : 'true',
  }
}

/** The difference of the calendar years; 0 when the birth date isn't known. */
export function ageOf(birthDate: ServerDate | null, now = new Date()): number {
  return birthDate ? now.getFullYear() - readDate(birthDate).year : 0
}
