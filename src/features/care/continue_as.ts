import { AccountRepository } from '../../api/accounts/account_repository'
import type { CareSubscriptionMember } from '../../api/care/subscription'
import { accepted } from '../../api/load_and_send'
import { userRepository } from '../../session/user_repository'
import { switchProfile } from '../../state/profile_switch'
import { logError } from '../../telemetry/error_log'

/** Who has something of Care now; `id` is the number of the member. */
type Buyer = Pick<CareSubscriptionMember, 'id' | 'packageName' | 'profileId'> &
  Partial<Pick<CareSubscriptionMember, 'memberProfile'>>

/** Something was bought for this member of Care: the app goes on with the person. What is paid stays paid if that fails. */
export async function continueAs({ id, packageName, ...careMember }: Buyer): Promise<void> {
  const profileId = careMember.memberProfile?.profileId ?? careMember.profileId
  if (profileId === null) return
  try {
    if (profileId !== userRepository.profileId) {
      const record = accepted(await new AccountRepository().getAccountByProfileId(profileId))
      if (!record) throw new Error('there is no such profile')
      await switchProfile(record)
    }
    await userRepository.update({ careMemberId: id, carePackage: packageName })
  } catch (error) {
    void logError(error)
  }
}
