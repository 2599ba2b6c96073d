import { type Account, versionedPhotoUrl } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import { accepted } from '../api/load_and_send'
import { handOverPurse } from '../api/single_request'
import { appData } from '../session/app_data'
import { userRepository } from '../session/user_repository'

export async function setCurrentProfile(record: Account): Promise<void> {
  const { memberId, profileId, firstName, lastName, shortName, gender, role, partnerIds } = record
  const { isPremium, canUpgradePackage, kitId, kitCode, kitStatus, careMemberId, carePackage } = record
  await userRepository.update({
    ...(memberId !== null && { memberId }),
    // Some older app versions did not store the username.
    username: userRepository.username ?? record.username,
    profileId,
    firstName,
    lastName,
    shortName,
    gender,
    profileImage: versionedPhotoUrl(record),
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
  if (profileId !== null) await handOverPurse('cart', profileId)
}

export async function loadCurrentProfile(accounts = new AccountRepository()): Promise<Account | null> {
  const { profileId } = userRepository
  if (profileId === null) return null
  const record = accepted(await accounts.getAccountByProfileId(profileId))
  if (!record || userRepository.profileId !== profileId) return null
  if (!isOutdated(record)) {
    userRepository.profileUpdatedAt = record.updatedAt
    await setCurrentProfile(record)
  }
  return record
}

/** A slow response can contain an older version of the profile. Other requests may return another `updatedAt`. */
function isOutdated({ updatedAt }: Account): boolean {
  const current = userRepository.profileUpdatedAt
  return updatedAt !== null && current !== null && updatedAt.moment < current.moment
}

/**
 * Returns a function that restores the current profile later. The tokens are not restored, because the server may renew
 * them.
 */
export function rememberCurrentProfile(): () => Promise<boolean> {
  const { token, publicAccountToken, ...profile } = appData.values
  const { profileUpdatedAt } = userRepository
  return () => {
    const isStored = userRepository.update(profile)
    userRepository.profileUpdatedAt = profileUpdatedAt
    return isStored
  }
}
