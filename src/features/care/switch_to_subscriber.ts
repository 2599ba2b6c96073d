import { AccountRepository } from '../../api/accounts/account_repository'
import type { CareSubscriptionMember } from '../../api/care/subscription'
import { accepted } from '../../api/load_and_send'
import { userRepository } from '../../session/user_repository'
import { switchProfile } from '../../state/profile_switch'
import { logError } from '../../telemetry/error_log'

/** `id` is the `careMemberId`. */
type Subscriber = Pick<CareSubscriptionMember, 'id' | 'packageName' | 'profileId'> &
  Partial<Pick<CareSubscriptionMember, 'memberProfile'>>

/** Switches the app to the profile with the new subscription. Errors are only logged. */
export async function switchToSubscriber({ id, packageName, ...careMember }: Subscriber): Promise<void> {
  const profileId = careMember.memberProfile?.profileId ?? careMember.profileId
  if (profileId === null) return
  try {
    if (profileId !== userRepository.profileId) {
      const record = accepted(await new AccountRepository().getAccountByProfileId(profileId))
      if (!record) throw new Error('The profile does not exist')
      await switchProfile(record)
    }
    await userRepository.update({ careMemberId: id, carePackage: packageName })
  } catch (error) {
    void logError(error)
  }
}
