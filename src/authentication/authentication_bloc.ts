import { AccountRepository } from '../api/accounts/account_repository'
import { ApiError, isTokenRevoked, messageInBody, sessionEndOf } from '../api/api_error'
import { AppRepository, type ServerStatus } from '../api/app/app_repository'
import { PublicAccountRepository } from '../api/guests/public_account_repository'
import { type FailureReason, reasonOf } from '../api/load_and_send'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import { wait, withinTime } from '../core/wait'
import { pushMessaging } from '../platform/push_messaging'
import { AppConfig } from '../session/build_settings'
import { type SessionEnd, sessionEndListeners } from '../session/session_end'
import { type User, userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { attempt, logError } from '../telemetry/error_log'
import { AuthenticationRepository } from './authentication_repository'
import { getCareExplanation } from './care_explanation'
import { loadCurrentProfile } from './current_profile'
import { createGuestAccount } from './guest_account'
import { registerPushToken, renewalsSettled } from './push_registration'
import { SessionUpdated, sessionBloc } from './session_bloc'
import { startSession } from './session_start'

/** The app starts, or starts over. */
export class AppLoaded extends EventOf<AuthenticationBloc, { language?: string }> {}
/** The app comes back to the foreground. */
export class AppCheckServerStatus extends EventOf<AuthenticationBloc> {}
/** Somebody wants to look around without an account. */
export class PublicAccountCreated extends EventOf<AuthenticationBloc> {}
export class AuthenticationStatusChanged extends EventOf<AuthenticationBloc, { status: AuthenticationStatus }> {}
export class AuthenticationLogoutRequested extends EventOf<AuthenticationBloc> {}
/** A call was refused as if the session had ended. */
class SessionEndReported extends EventOf<AuthenticationBloc, { end: SessionEnd }> {}
/** The user has read of the end, and does not leave yet. */
export class SessionEndDismissed extends EventOf<AuthenticationBloc> {}
/** The current profile has other rights than before. */
export class UpgradePremium extends EventOf<
  AuthenticationBloc,
  { isPremium: boolean | null; canUpgradePackage: boolean | null }
> {}
export class FetchExplanation extends EventOf<AuthenticationBloc> {}

/**
 * Who uses the app:
 * - `unknown`: nothing is decided, or the servers are down;
 * - `loading`: the app is finding out;
 * - `authenticated`: a member; `public`: a guest; `unauthenticated`: nobody;
 * - `verify`: somebody who confirms an e-mail address.
 */
export type AuthenticationStatus = 'unknown' | 'loading' | 'authenticated' | 'unauthenticated' | 'public' | 'verify'

export type AuthenticationState = {
  readonly status: AuthenticationStatus
  readonly createPublicAccountStatus: 'unknown' | 'creating' | 'created' | 'error'
  /** Why the servers keep out a member whom the phone knows, in their words; empty when they give none. */
  readonly refusal: string | null
  /** Why there is no guest account. */
  readonly errorMessage: FailureReason
  readonly user: User | null
  readonly serverStatus: ServerStatus
  /** The servers no longer let the user in, who is told so and signed out. */
  readonly sessionEnd: SessionEnd | null
}

/** After this time the app opens with what it knows of its user. */
const PATIENCE = 6000

const nobody: AuthenticationState = {
  status: 'unknown',
  createPublicAccountStatus: 'unknown',
  refusal: null,
  errorMessage: '',
  user: null,
  serverStatus: 'NORMAL',
  sessionEnd: null,
}

export class AuthenticationBloc extends Bloc<AuthenticationState> {
  constructor(
    private readonly authentication = new AuthenticationRepository(),
    private readonly accounts = new AccountRepository(),
    private readonly guests = new PublicAccountRepository(),
    private readonly app = new AppRepository(),
  ) {
    super(nobody)
    this.on(AppLoaded, this.onAppLoaded, 'droppable')
    this.on(AppCheckServerStatus, this.onAppCheckServerStatus, 'restartable')
    this.on(PublicAccountCreated, this.onPublicAccountCreated, 'droppable')
    this.on(AuthenticationStatusChanged, this.onAuthenticationStatusChanged)
    this.on(AuthenticationLogoutRequested, this.onLogoutRequested, 'droppable')
    this.on(SessionEndReported, this.onSessionEndReported, 'droppable')
    this.on(SessionEndDismissed, (_, emit) => emit({ sessionEnd: null }))
    this.on(UpgradePremium, this.onUpgradePremium)
    this.on(FetchExplanation, () => getCareExplanation(), 'droppable')
    this.onClose(sessionEndListeners.add((end) => this.add(new SessionEndReported({ end }))))
  }

  private async onAppLoaded({ language }: AppLoaded, emit: Emit<AuthenticationState>) {
    emit({ ...nobody, status: 'loading' })
    const search = this.findOutWhoIsHere(language)
    try {
      const state = await withinTime(PATIENCE, search)
      if (state.status === 'unauthenticated') await wait(1000)
      emit(state)
    } catch (error) {
      void logError(error)
      await wait(500)
      emit(await this.carryOnAfter(error))
      if (!(error instanceof ApiError)) void this.heedLateAnswer(search, emit)
    }
  }

  private async findOutWhoIsHere(language?: string): Promise<AuthenticationState> {
    const session = startSession(language)
    const serverStatus = await this.getServerStatus()
    if (serverStatus !== 'NORMAL') return serversAreDown(serverStatus)
    await session
    void getCareExplanation()

    if (userRepository.isGuest) {
      void attempt(() => registerPushToken(this.accounts))
      return { ...nobody, status: 'public' }
    }
    const isMember = userRepository.token !== null && (await this.greetMember()) === null
    return isMember ? signedIn() : { ...nobody, status: 'unauthenticated' }
  }

  private async getServerStatus(): Promise<ServerStatus> {
    try {
      return await this.app.getStatus()
    } catch (error) {
      if (error instanceof ApiError && error.kind === 'connection') throw error
      return 'NORMAL' // the page that tells of trouble is in trouble itself
    }
  }

  /**
   * Takes over what the server knows of the current profile. Answers why it keeps the member out, in its words or in
   * none; null when it lets them in.
   */
  private async greetMember(): Promise<string | null> {
    const { isSuccess, data, message } = await registerPushToken(this.accounts)
    const isSignedOutMeanwhile = userRepository.token === null
    if (!isSuccess || !data || isSignedOutMeanwhile) return message ?? ''
    void attempt(() => pushMessaging.subscribeToTopic(AppConfig.ALL_MEMBERS_TOPIC))
    await attempt(() => loadCurrentProfile(this.accounts))
    await wait(300)
    return userRepository.memberId === null ? '' : null
  }

  /** Only a server that turns the member away ends the session; without one, the app knows its user. */
  private async carryOnAfter(error: unknown): Promise<AuthenticationState> {
    if (isTokenRevoked(error)) {
      await userRepository.endSession()
      return { ...nobody, status: 'unauthenticated', sessionEnd: { cause: 'tokenRefused' } }
    }
    if (!turnsAway(error) && userRepository.token !== null) return signedIn()
    // A guest can do nothing without the servers, but may go on when they are only slow.
    const isSlow = !(error instanceof ApiError)
    return { ...nobody, status: isSlow && userRepository.isGuest ? 'public' : 'unauthenticated' }
  }

  /** The servers were too slow to be waited for, but may yet say that they are down. */
  private async heedLateAnswer(search: Promise<AuthenticationState>, emit: Emit<AuthenticationState>) {
    const state = await attempt(() => search)
    if (state && state.serverStatus !== 'NORMAL') emit(state)
  }

  private async onAppCheckServerStatus(_: AppCheckServerStatus, emit: Emit<AuthenticationState>) {
    const serverStatus = await attempt(() => this.app.getStatus())
    if (!serverStatus) return
    if (serverStatus !== 'NORMAL') emit(serversAreDown(serverStatus))
    else if (this.state.serverStatus !== 'NORMAL') this.add(new AppLoaded())
  }

  private async onPublicAccountCreated(_: PublicAccountCreated, emit: Emit<AuthenticationState>) {
    emit({ createPublicAccountStatus: 'creating', refusal: null })
    if (userRepository.token !== null) return this.letMemberIn(emit)
    try {
      if (!(await this.isGuestKnown())) {
        await userRepository.beginSession(await createGuestAccount(this.guests))
        void attempt(() => this.tellLanguage(userRepository.locale))
        void analyticsRepository.logCreateGuestAccount()
      }
      if (userRepository.country === null) void startSession() // there was no network at the start
      emit({ status: 'public', createPublicAccountStatus: 'created' })
    } catch (error) {
      void logError(error)
      emit({ createPublicAccountStatus: 'error', errorMessage: reasonOf(error) })
    }
  }

  /** A start that failed has left a member outside, who may be let in by now. */
  private async letMemberIn(emit: Emit<AuthenticationState>) {
    const refusal = await this.greetMember().catch(refusalIn)
    if (refusal === null) this.add(new AppLoaded())
    else emit({ createPublicAccountStatus: 'error', refusal })
  }

  private async isGuestKnown(): Promise<boolean> {
    if (!userRepository.isGuest) return false
    try {
      return (await registerPushToken(this.accounts)).isSuccess
    } catch (error) {
      if (isTokenRevoked(error)) return false
      throw error
    }
  }

  private async tellLanguage(language: string): Promise<void> {
    await wait(500)
    await this.app.switchLanguage(language, null)
  }

  private async onAuthenticationStatusChanged(
    { status }: AuthenticationStatusChanged,
    emit: Emit<AuthenticationState>,
  ) {
    if (status !== 'authenticated') {
      emit({ ...nobody, status: status === 'unauthenticated' || status === 'verify' ? status : 'unknown' })
    } else if (userRepository.token !== null) {
      emit(signedIn())
      await attempt(() => this.greetMember())
      if (this.state.status === 'authenticated') emit({ user: userRepository.getUser() })
    }
  }

  private async onLogoutRequested(_: AuthenticationLogoutRequested, emit: Emit<AuthenticationState>) {
    void attempt(() => pushMessaging.unsubscribeFromTopic(AppConfig.ALL_MEMBERS_TOPIC))
    sessionBloc().add(new SessionUpdated())
    await this.authentication.logOut()
    emit({ ...nobody, status: 'unauthenticated' })
  }

  private async onSessionEndReported({ end }: SessionEndReported, emit: Emit<AuthenticationState>) {
    const { status, sessionEnd } = this.state
    if (status !== 'authenticated' && status !== 'public') return // whoever is on the way in learns it there
    if (sessionEnd) return // the user is just reading of it
    const token = userRepository.getToken()
    await renewalsSettled()
    const isSameSession = () => token !== null && userRepository.getToken() === token
    if (isSameSession() && (await this.isOver(end)) && isSameSession()) emit({ sessionEnd: end })
  }

  /** Members whose token is refused are out. Anything else can concern one call, so the profile or guest is asked for. */
  private async isOver({ cause }: SessionEnd): Promise<boolean> {
    const { isGuest, profileId } = userRepository
    if (cause === 'tokenRefused' && !isGuest) return true
    try {
      if (isGuest) await registerPushToken(this.accounts)
      else if (profileId === null) await this.accounts.getProfiles()
      else await this.accounts.getAccountByProfileId(profileId)
      return false
    } catch (error) {
      return sessionEndOf(error)?.cause === cause
    }
  }

  private onUpgradePremium({ isPremium, canUpgradePackage }: UpgradePremium, emit: Emit<AuthenticationState>) {
    void userRepository.update({ isPremium, canUpgradePackage })
    emit({ user: userRepository.getUser() })
  }
}

/** The one controller that knows who uses the app; every screen shares it. */
export const authenticationBloc = shared(() => new AuthenticationBloc())

/** A server in trouble (5xx) turns nobody away. */
function turnsAway(error: unknown): boolean {
  return error instanceof ApiError && error.kind === 'status' && Number(error.status) < 500
}

/** Why somebody is kept out; null where the start goes on, or tells of the end of the session itself. */
function refusalIn(error: unknown): string | null {
  return turnsAway(error) && !isTokenRevoked(error) ? (messageInBody(error) ?? '') : null
}

function signedIn(): AuthenticationState {
  return { ...nobody, status: 'authenticated', user: userRepository.getUser() }
}

function serversAreDown(serverStatus: ServerStatus): AuthenticationState {
  void logError(`Server status: ServerStatus.${serverStatus}`, new Error().stack)
  return { ...nobody, serverStatus }
}
