import { yearsBetween } from '../../core/calendar'
import type { ServerDate } from '../../core/server_date'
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

const ethnicityData = model({ id: int, name: text })
export type EthnicityData = Infer<typeof ethnicityData>

/** A user can select up to `max` ethnicities. */
export const ethnicityChoices = model({
  ethnicity: listOf(ethnicityData),
  max: withDefault(int, 2),
  ...eachIfReadable({ min: withDefault(int, 1) }),
})
export type EthnicityResponse = Infer<typeof ethnicityChoices>

/** A profile. A member has one profile for each person in the family. */
export const account = model({
  memberId: int,
  careMemberId: int,
  carePackage: enumByName(carePackages),
  profileId: int,
  /** Email address for the sign-in. */
  username: text,
  firstName: text,
  lastName: text,
  shortName: text,
  /** Content of the member's QR code. */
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
  /** "READY" when the reports are available. */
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
    /** "admin" for employees. */
    role: text,
    address: text,
    createdAt: serverMoment,
    isEmailVerified: withDefault(bool, false),
  }),
})
export type Account = Infer<typeof account>
export type AccountPartnerData = NonNullable<Account['partner']>

/** Adds `updatedAt` to the photo URL as the parameter `t`, so that the app doesn't show an old photo from its cache. */
export function versionedPhotoUrl({
  profileImage,
  updatedAt,
}: Pick<Account, 'profileImage' | 'updatedAt'>): string | null {
  const time = updatedAt && new Date(updatedAt.moment).toISOString().replace('T', ' ')
  return profileImage && `${profileImage}${profileImage.includes('?') ? '&' : '?'}t=${time}`
}

/** Removes the parameter `t` that `versionedPhotoUrl` has added to the URL. */
export const originalPhotoUrl = (address: string | null): string | null => address?.replace(/[?&]t=[^?&]*$/, '') ?? null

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

/** Returns the age in full years, or 0 if the birth date is unknown. */
export function ageOf(birthDate: ServerDate | null): number {
  return birthDate ? yearsBetween(birthDate, { moment: Date.now(), clock: 'device' }) : 0
}
