import { type Account, photoAddress } from '../api/accounts/account'
import { AccountRepository } from '../api/accounts/account_repository'
import { accepted } from '../api/load_and_send'
import { appData } from '../session/app_data'
import { userRepository } from '../session/user_repository'

/** From here on the app shows this profile, and the servers hear of it with every call. */
export async function makeCurrentProfile(record: Account): Promise<void> {
  const { memberId, profileId, firstName, lastName, shortName, gender, role, partnerIds } = record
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
    profileImage: photoAddress(record),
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

/** Takes over what the server knows of the current profile by now; null when there is none, or another meanwhile. */
export async function loadCurrentProfile(accounts = new AccountRepository()): Promise<Account | null> {
  const { profileId } = userRepository
  if (profileId === null) return null
  const record = accepted(await accounts.getAccountByProfileId(profileId))
  if (!record || userRepository.profileId !== profileId) return null
  if (!isOutdated(record)) await makeCurrentProfile(record)
  return record
}

/** A slow answer can come after that to a later question, and would undo what the member has just changed. */
function isOutdated({ updatedAt }: Account): boolean {
  const known = userRepository.profileUpdatedAt
  return updatedAt !== null && known !== null && updatedAt.moment < known.moment
}

/** Answers a function that brings back the profile of this moment. The tokens stay: a server may renew them meanwhile. */
export function rememberCurrentProfile(): () => Promise<boolean> {
  const { token, publicAccountToken, ...profile } = appData.values
  const { profileUpdatedAt } = userRepository
  return () => {
    const isKept = userRepository.update(profile)
    userRepository.profileUpdatedAt = profileUpdatedAt
    return isKept
  }
}
