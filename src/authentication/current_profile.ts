import type { Account } from '../api/accounts/account'
import { userRepository } from '../session/user_repository'

/** From here on the app shows this profile, and the servers hear of it with every call. */
export async function makeCurrentProfile(record: Account): Promise<void> {
  const { memberId, profileId, firstName, lastName, shortName, gender, profileImage, role, partnerIds } = record
  const { isPremium, canUpgradePackage, kitId, kitCode, kitStatus, careMemberId, carePackage } = record
  await userRepository.update({
    ...(memberId !== null && { memberId }),
    profileId,
    firstName,
    lastName,
    shortName,
    gender,
    profileImage,
    partnerIds: [...partnerIds],
    isAdmin: role === 'admin',
    isPremium,
    canUpgradePackage,
    kitId,
    kitCode,
    kitStatus,
    careMemberId,
    carePackage,
  })
}
