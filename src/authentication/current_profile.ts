import type { Account } from '../api/accounts/account'
import { appData } from '../session/app_data'
import { userRepository } from '../session/user_repository'

/** From here on the app shows this profile, and the servers hear of it with every call. */
export async function makeCurrentProfile(record: Account): Promise<void> {
  const { memberId, profileId, firstName, lastName, shortName, gender, profileImage, role, partnerIds } = record
  const { isPremium, canUpgradePackage, kitId, kitCode, kitStatus, careMemberId, carePackage } = record
  await userRepository.update({
    ...(memberId !== null && { memberId }),
    // Older versions did not always keep it, and without it no password can be changed.
    username: userRepository.username ?? record.username,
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

/** Answers a function that brings back the profile of this moment. The tokens stay: a server may renew them meanwhile. */
export function rememberCurrentProfile(): () => Promise<boolean> {
  const { token, publicAccountToken, ...profile } = appData.values
  return () => userRepository.update(profile)
}
