/*
 * Joins one profile with its owner, kit, care subscription, coins, unread messages and invitation
 * into a single flat account object. It keeps no state, so the result reflects the stores at the
 * time of the call. An unknown owner makes `ownerOf` throw, while a missing kit or subscription
 * just gives null or false fields.
 */
import type { Language } from '../../src/core/language'
import { ethnicitiesIn } from '../data/ethnicities'
import { textIn } from '../data/localized'
import type { Profile } from '../data/people'
import { ownerOf } from './accounts'
import { careMemberOfProfile, paidBillOf } from './care_members'
import { coinsOf, invitationOf } from './coins'
import { kitWith } from './kits'
import { unreadOf } from './messages'
import { shortNameOf } from './profiles'

export function accountRecord(profile: Profile, language: Language = 'en') {
  // Takes these fields out of the spread, so that `isMain` appears only as `isMainKit` and the
  // partner only with a translated banner.
  const { kitCode, isMain, partner, ...about } = profile
  const member = ownerOf(profile)
  const kit = kitWith(kitCode)
  const care = careMemberOfProfile(profile.profileId)
  // The profile fields come first, so later fields of the same name replace them, as `ethnicity`
  // does.
  return {
    ...about,
    username: member.email,
    email: member.email,
    isEmailVerified: member.isEmailVerified,
    role: 'member',
    address: '88 Rama IX Road, Bangkok 10310',
    createdAt: '2024-01-15T03:00:00.000Z',
    shortName: shortNameOf(profile),
    ethnicity: ethnicitiesIn(language).filter(({ id }) => profile.ethnicity.includes(id)),
    isMainKit: isMain,
    kitId: kit?.kitId ?? null,
    kitCode,
    kitStatus: kit?.status ?? null,
    packageId: kit?.packageId ?? null,
    packageName: kit?.packageName ?? null,
    isPremium: kit?.isPremium ?? false,
    canUpgradePackage: kit !== undefined && !kit.isPremium,
    careMemberId: care?.careMemberId ?? null,
    carePackage: care && paidBillOf(care) ? care.packageName : null,
    personalizedToken: `velmor-${profile.memberId}-${profile.profileId}`,
    partner: partner && { ...partner, bannerUrl: textIn(language, partner.bannerUrl) },
    partnerIds: [],
    notifications: { unread: unreadOf(profile) },
    coinAmount: coinsOf(profile.memberId),
    ...invitationOf(profile.memberId, language),
  }
}
