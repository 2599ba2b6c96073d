import type { Account } from '../../../api/accounts/account'
import { AccountRepository } from '../../../api/accounts/account_repository'
import type { SelectProfile } from '../../../api/accounts/selected_profile'
import { AppRepository } from '../../../api/app/app_repository'
import { CareRepository } from '../../../api/care/care_repository'
import { accepted } from '../../../api/load_and_send'
import type { ApiStatus, Reply } from '../../../api/reply'
import { authenticationBloc, UpgradePremium } from '../../../authentication/authentication_bloc'
import { makeCurrentProfile, rememberCurrentProfile } from '../../../authentication/current_profile'
import { registerPushToken } from '../../../authentication/push_registration'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { initLogger } from '../../../core/console_log'
import { wait } from '../../../core/wait'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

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
  readonly errorMessage: string
}

const log = initLogger('SwitchProfileBloc')

/** Lists the profiles of the member and makes one of them the current one. */
export class SwitchProfileBloc extends Bloc<SwitchProfileState> {
  constructor(
    private readonly accounts = new AccountRepository(),
    private readonly authentication = authenticationBloc(),
    private readonly care = new CareRepository(),
    private readonly app = new AppRepository(),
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
  }

  private async onFetched(_: SwitchProfileFetched, emit: Emit<SwitchProfileState>) {
    emit({ status: 'initial' })
    try {
      const profiles = accepted(await this.accounts.getProfiles()).map(toProfile)
      if (profiles.length === 0) throw new Error('Members are always in the list themselves')
      emit({ status: 'success', profiles, kitCodeSelected: userRepository.kitCode })
    } catch (error) {
      log.error(`The profiles are missing: ${error}`)
      await wait(500)
      emit({ status: 'failure' })
    }
  }

  private async onSelected(
    { profile, isStartUsingWithoutKit = false }: SwitchProfileSelected,
    emit: Emit<SwitchProfileState>,
  ) {
    emit({ status: 'inProgress', hasStartUsingWithoutKit: isStartUsingWithoutKit, errorMessage: '' })
    const bringBack = rememberCurrentProfile()
    await makeCurrentProfile(profile)
    const { memberId } = userRepository
    const registration = this.registerPushToken()
    // The answer can bring a new token for the calls that follow.
    await Promise.race([registration, wait(1000)])

    const { isSuccess, data, message } = await this.selectProfile(profile)
    // A link can have signed somebody else in meanwhile, whose session this is now.
    if (userRepository.memberId !== memberId) return emit({ status: 'failure' })
    if (!isSuccess) {
      await bringBack()
      void registration.then(() => this.registerPushToken())
      await wait(500)
      return emit({ status: 'failure', errorMessage: message ?? '' })
    }
    await userRepository.update({ partnerIds: [...(data?.partnerIds ?? [])] })
    this.authentication.add(
      new UpgradePremium({ isPremium: data?.isPremium ?? null, canUpgradePackage: data?.canUpgradePackage ?? null }),
    )
    notificationSummaryBloc().setProfileNotifications(profile.unreadNotifications)
    const isPreConsultPaymentDone = AppConfig.isCare ? await this.hasPaidConsultation(profile) : null
    this.app.switchLanguage(userRepository.locale, profile.profileId).catch(() => {})
    emit({ status: 'selected', kitCodeSelected: profile.kitCode, profileSelected: profile, isPreConsultPaymentDone })
  }

  private onStartWithoutUsingKit() {
    const [first] = this.state.profiles
    if (first) this.add(new SwitchProfileSelected({ profile: first, isStartUsingWithoutKit: true }))
  }

  private async registerPushToken(): Promise<void> {
    await registerPushToken(this.accounts).catch((error) => log.error(`Push messages may go astray: ${error}`))
  }

  private async selectProfile({ profileId }: Profile): Promise<Reply<SelectProfile | null>> {
    try {
      if (profileId === null) throw new Error('the profile has no id')
      const reply = await this.accounts.selectProfile(profileId)
      if (reply.isSuccess) void analyticsRepository.logSelectProfileEvent(profileId)
      return reply
    } catch (error) {
      log.error(`The profile was not selected: ${error}`)
      return { status: null, data: null, message: null, code: null, isSuccess: false }
    }
  }

  private async hasPaidConsultation({ profileId }: Profile): Promise<boolean | null> {
    try {
      const { data } = await this.care.getPreConsultPaymentStatus(profileId ?? 0)
      return data?.status ?? null
    } catch (error) {
      log.error(`Whether the consultation is paid is unknown: ${error}`)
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
