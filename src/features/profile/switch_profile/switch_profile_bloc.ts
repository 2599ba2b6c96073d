import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import { CareRepository } from '../../../api/care/care_repository'
import { accepted, reasonOf } from '../../../api/load_and_send'
import type { ApiStatus } from '../../../api/reply'
import { authenticationBloc } from '../../../authentication/authentication_bloc'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { onProfilesChanged, switchProfile } from '../../../state/profile_switch'
import { logError } from '../../../telemetry/error_log'

export class SwitchProfileFetched extends EventOf<SwitchProfileBloc> {}
export class SwitchProfileSelected extends EventOf<
  SwitchProfileBloc,
  { profile: Profile; isStartUsingWithoutKit?: boolean }
> {}
/** Nobody in the family has a kit, and the member goes on all the same. */
export class StartWithoutUsingKitPressed extends EventOf<SwitchProfileBloc> {}

/** One person of the family, as the list shows them. */
export type Profile = Account & { readonly unreadNotifications: number }

/** `success`: the list is there; `selected`: the app has changed to another profile. */
type SwitchProfileStatus = 'initial' | 'inProgress' | 'success' | 'failure' | 'selected'

export type SwitchProfileState = {
  readonly status: SwitchProfileStatus
  readonly profiles: readonly Profile[]
  /** Of the current profile. */
  readonly kitCodeSelected: string | null
  readonly profileSelected: Profile | null
  readonly hasStartUsingWithoutKit: boolean
  /** In the Care app: whether the selected profile has paid for its first consultation. */
  readonly isPreConsultPaymentDone: boolean | null
  readonly errorMessage: string | null
}

/** Lists the profiles of the member and makes one of them the current one. */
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
      if (profiles.length === 0) throw new Error('Members are always in the list themselves')
      emit({ status: 'success', profiles, kitCodeSelected: userRepository.kitCode })
    } catch (error) {
      void logError(error)
      await wait(500)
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
      await wait(500)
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

/** How far the list is. A choice takes its place until the server has agreed. */
export function loadStatusOf(status: SwitchProfileStatus): ApiStatus {
  if (status === 'selected') return 'success'
  return status === 'inProgress' ? 'initial' : status
}

/** Whether anybody in the family has a DNA kit. */
export function hasKitCode(profiles: readonly Profile[]): boolean {
  return profiles.some(({ kitCode }) => kitCode)
}

function toProfile(record: Account): Profile {
  return { ...record, unreadNotifications: record.notifications?.unread ?? 0 }
}
