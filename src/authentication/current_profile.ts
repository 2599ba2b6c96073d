import { type Account, versionedPhotoUrl } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import { accepted } from '../api/load_and_send'
import { appData } from '../session/app_data'
import { userRepository } from '../session/user_repository'

export async function setCurrentProfile(record: Account): Promise<void> {
  const { memberId, profileId, firstName, lastName, shortName, gender, role, partnerIds } = record
  const { isPremium, canUpgradePackage, kitId, kitCode, kitStatus, careMemberId, carePackage } = record
  await userRepository.update({
    ...(memberId !== null && { memberId }),
    // The username can be missing if an older app version has stored the session. The app needs it to change the
    // password.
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
  userRepository.profileUpdatedAt = record.updatedAt
}

/**
 * Reloads the current profile. Resolves to null if no profile is selected, or if the user selects another one in the
 * meantime.
 */
export async function loadCurrentProfile(accounts = new AccountRepository()): Promise<Account | null> {
  const { profileId } = userRepository
  if (profileId === null) return null
  const record = accepted(await accounts.getAccountByProfileId(profileId))
  if (!record || userRepository.profileId !== profileId) return null
  if (!isOutdated(record)) await setCurrentProfile(record)
  return record
}

/** True if the record is older than the current profile. This happens if a slow response arrives after a newer one. */
function isOutdated({ updatedAt }: Account): boolean {
  const current = userRepository.profileUpdatedAt
  return updatedAt !== null && current !== null && updatedAt.moment < current.moment
}

/**
 * Returns a function that switches back to the profile that is selected now. That function does not restore the old
 * tokens, because the server may have renewed them in the meantime.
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
