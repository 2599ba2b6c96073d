import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareRepository } from '../../../api/care/care_repository'
import { accepted, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { authenticationBloc } from '../../../authentication/authentication_bloc'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { onProfilesChanged, switchProfile } from '../../../state/profile_switch'
import { logError } from '../../../telemetry/error_log'

export class SwitchProfileFetched extends EventOf<SwitchProfileBloc> {}
export class SwitchProfileSelected extends EventOf<
  SwitchProfileBloc,
  { profile: Profile; isStartUsingWithoutKit?: boolean }
> {}
/** Selects the first profile. */
export class StartWithoutUsingKitPressed extends EventOf<SwitchProfileBloc> {}

export type Profile = Account & { readonly unreadNotifications: number }

/** `success`: the list has loaded. `inProgress`: the app is switching profiles. `selected`: the app has switched. */
type SwitchProfileStatus = 'initial' | 'inProgress' | 'success' | 'failure' | 'selected'

export type SwitchProfileState = {
  readonly status: SwitchProfileStatus
  readonly profiles: readonly Profile[]
  readonly kitCodeSelected: string | null
  readonly profileSelected: Profile | null
  readonly hasStartUsingWithoutKit: boolean
  /** True if the selected profile has paid for a pre-consultation. Null if unknown. */
  readonly isPreConsultPaymentDone: boolean | null
  readonly errorMessage: string | null
}

export class SwitchProfileBloc extends Bloc<SwitchProfileState> {
  constructor(
    private readonly accounts = new AccountRepository(),
    private readonly authentication = authenticationBloc(),
    private readonly care = new CareRepository(),
  ) {
    super({
      status: 'initial',
      profiles: [],
      kitCodeSelected: null,
      profileSelected: null,
      hasStartUsingWithoutKit: false,
      isPreConsultPaymentDone: null,
      errorMessage: '',
    })
    this.on(SwitchProfileFetched, this.onFetched, 'restartable')
    this.on(SwitchProfileSelected, this.onSelected, 'droppable')
    this.on(StartWithoutUsingKitPressed, this.onStartWithoutUsingKit)
    this.onClose(onProfilesChanged(() => this.state.status !== 'inProgress' && this.add(new SwitchProfileFetched())))
  }

  private async onFetched(_: SwitchProfileFetched, emit: Emit<SwitchProfileState>) {
    emit({ status: 'initial', errorMessage: '' })
    try {
      const profiles = accepted(await this.accounts.getProfiles()).map(toProfile)
      emit({ status: 'success', profiles, kitCodeSelected: userRepository.kitCode })
    } catch (error) {
      void logError(error)
      emit({ status: 'failure', errorMessage: reasonOf(error) })
    }
  }

  private async onSelected(
    { profile, isStartUsingWithoutKit = false }: SwitchProfileSelected,
    emit: Emit<SwitchProfileState>,
  ) {
    emit({ status: 'inProgress', hasStartUsingWithoutKit: isStartUsingWithoutKit, errorMessage: '' })
    try {
      await switchProfile(profile, { accounts: this.accounts, authentication: this.authentication })
    } catch (error) {
      void logError(error)
      return emit({ status: 'failure', errorMessage: reasonOf(error) })
    }
    const isPreConsultPaymentDone = AppConfig.isCare ? await this.hasPaidConsultation(profile) : null
    emit({ status: 'selected', kitCodeSelected: profile.kitCode, profileSelected: profile, isPreConsultPaymentDone })
  }

  private onStartWithoutUsingKit() {
    const [first] = this.state.profiles
    if (first) this.add(new SwitchProfileSelected({ profile: first, isStartUsingWithoutKit: true }))
  }

  private async hasPaidConsultation({ profileId }: Profile): Promise<boolean | null> {
    try {
      const { data } = await this.care.getPreConsultPaymentStatus(profileId ?? 0)
      return data?.status ?? null
    } catch (error) {
      void logError(error)
      return null
    }
  }
}

/** Returns 'initial' while the app switches profiles, so that a spinner replaces the list. */
export function loadStatusOf(status: SwitchProfileStatus): ApiStatus {
  if (status === 'selected') return 'success'
  return status === 'inProgress' ? 'initial' : status
}

export function hasKitCode(profiles: readonly Profile[]): boolean {
  return profiles.some(({ kitCode }) => kitCode)
}

function toProfile(record: Account): Profile {
  return { ...record, unreadNotifications: record.notifications?.unread ?? 0 }
}
