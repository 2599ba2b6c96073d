import { AccountRepository } from '../../../api/accounts/account_repository'
import { accepted, type FailureReason, send } from '../../../api/load_and_send'
import { sendWithRetry } from '../../../api/lost_response'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { LocalFile } from '../../../platform/file_upload'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import type { FormStatus } from '../../../ui/inputs/input'

/** If `photo` is null, deletes the current photo. */
export class ProfileImageChanged extends EventOf<ProfileImageBloc, { photo: LocalFile | null }> {}

export type ProfileImageState = {
  readonly status: FormStatus
  readonly errorMessage: FailureReason
}

export class ProfileImageBloc extends Bloc<ProfileImageState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({ status: 'pure', errorMessage: '' })
    this.on(ProfileImageChanged, this.onChanged, 'droppable')
  }

  private onChanged({ photo }: ProfileImageChanged, emit: Emit<ProfileImageState>) {
    return send(emit, async () => {
      const { memberId, profileId } = userRepository
      if (profileId === null) throw new Error('No profile is selected')
      const profileImage = photo && accepted(await this.accounts.uploadProfileImage(profileId, photo))
      const update = () => this.accounts.updateProfileImage({ memberId, profileId, profileImage })
      await sendWithRetry(async () => accepted(await update()))
      void analyticsRepository.logUpdateProfileImageEvent()
      if (userRepository.profileId !== profileId) return
      await userRepository.update({ profileImage })
      await attempt(() => loadCurrentProfile(this.accounts))
    })
  }
}
