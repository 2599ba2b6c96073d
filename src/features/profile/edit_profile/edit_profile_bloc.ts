import { type Account, analyticsOf, originalPhotoUrl } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { accepted, type FailureReason, loadPage, send } from '../../../api/load_and_send'
import { sendWithRetry } from '../../../api/lost_response'
import type { ApiStatus } from '../../../api/reply'
import { loadCurrentProfile } from '../../../authentication/current_profile'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { hasKitArrived } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { statusOf } from '../../../ui/inputs/input'
import {
  detailsOf,
  emptyPerson,
  inputsFromAnswers,
  inputsOf,
  PersonChanged,
  type PersonForm,
  personFromAccount,
} from '../../../ui/inputs/person_form'

export class ProfileToEditFetched extends EventOf<EditProfileBloc> {}
export class ProfileUpdated extends EventOf<EditProfileBloc> {}

export type EditProfileState = PersonForm & {
  readonly pageStatus: ApiStatus
  readonly profile: Account | null
  readonly isBloodGroupAsked: boolean
  readonly isChanged: boolean
  readonly errorMessage: FailureReason
}

export class EditProfileBloc extends Bloc<EditProfileState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({
      ...emptyPerson,
      status: 'pure',
      pageStatus: 'initial',
      profile: null,
      ethnicityData: null,
      isBloodGroupAsked: false,
      isChanged: false,
      errorMessage: '',
    })
    this.on(ProfileToEditFetched, this.onFetched, 'restartable')
    this.on(PersonChanged, ({ answers }, emit) => emit({ ...inputsFromAnswers(answers), isChanged: true }))
    this.on(ProfileUpdated, this.onUpdated, 'droppable')
  }

  private async onFetched(_: ProfileToEditFetched, emit: Emit<EditProfileState>) {
    await loadPage(emit, async () => {
      const [profile, ethnicityData = null, bloodGroupDisabled] = await Promise.all([
        loadCurrentProfile(this.accounts),
        attempt(() => this.accounts.getEthnicity()),
        attempt(() => this.accounts.getConfigABO('disableAtUpdateProfile')),
      ])
      if (!profile) throw new Error('No profile is selected')
      const isBloodGroupAsked = hasKitArrived(profile.kitStatus) && !bloodGroupDisabled?.data
      return { profile, ethnicityData, isBloodGroupAsked, ...personFromAccount(profile) }
    })
    // Mark missing data immediately, because the profile can't be saved without it.
    if (this.state.profile) emit({ status: this.formStatus() })
  }

  private onUpdated(_: ProfileUpdated, emit: Emit<EditProfileState>) {
    const { profile, ethnicity } = this.state
    const status = this.formStatus()
    if (!profile || status !== 'valid') return emit({ status })
    const { profileId, biologicalSex } = profile
    const memberId = profile.memberId ?? userRepository.memberId
    const isStillSelected = () => userRepository.profileId === profileId
    const photo = isStillSelected() ? originalPhotoUrl(userRepository.profileImage) : profile.profileImage
    const details = { ...detailsOf(this.state), biologicalSex, profileImage: photo }
    return send(emit, async () => {
      const update = () => this.accounts.updateProfile({ ...details, memberId, profileId }, ethnicity)
      await sendWithRetry(async () => accepted(await update()))
      const { firstName, lastName, gender } = details
      if (isStillSelected()) await userRepository.update({ firstName, lastName, gender })
      const saved = (await attempt(() => loadCurrentProfile(this.accounts))) ?? { ...profile, ...details }
      void analyticsRepository.logProfileUpdatedEvent(analyticsOf(saved))
      return { profile: saved }
    })
  }

  private formStatus() {
    return statusOf(...inputsOf(this.state, this.state.isBloodGroupAsked))
  }
}
