import { AccountRepository } from '../api/accounts/account_repository'
import { ApiError, isTokenRevoked, sessionEndOf } from '../api/api_error'
import { AppRepository, type ServerStatus } from '../api/app/app_repository'
import { PublicAccountRepository } from '../api/guests/public_account_repository'
import { type FailureReason, reasonOf } from '../api/load_and_send'
import { Bloc, type Emit, EventOf, shared } from '../core/bloc'
import type { Language } from '../core/language'
import { wait, withTimeout } from '../core/wait'
import { pushMessaging } from '../platform/push_messaging'
import { AppConfig } from '../session/build_settings'
import { type SessionEnd, sessionEndListeners, setSessionCheck } from '../session/session_end'
import { type User, userRepository } from '../session/user_repository'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { attempt, logError } from '../telemetry/error_log'
import { AuthenticationRepository } from './authentication_repository'
import { getCareExplanation } from './care_explanation'
import { loadCurrentProfile } from './current_profile'
import { createGuestAccount } from './guest_account'
import { registerPushToken, registrationsSettled } from './push_registration'
import { SessionUpdated, sessionBloc } from './session_bloc'
import { startSession } from './session_start'

/** Starts the session. */
export class AppLoaded extends EventOf<AuthenticationBloc, { language?: Language }> {}
export class AppCheckServerStatus extends EventOf<AuthenticationBloc> {}
/** The user wants to continue as a guest. */
export class PublicAccountCreated extends EventOf<AuthenticationBloc> {}
export class AuthenticationStatusChanged extends EventOf<AuthenticationBloc, { status: AuthenticationStatus }> {}
/** If `keepsPages` is true, the open pages stay open. Otherwise, the first screen replaces them. */
export class AuthenticationLogoutRequested extends EventOf<AuthenticationBloc, { keepsPages?: boolean }> {}
/** The server may have ended the session. The event handler checks this. */
class SessionEndReported extends EventOf<AuthenticationBloc, { end: SessionEnd }> {}
export class SessionEndDismissed extends EventOf<AuthenticationBloc> {}
/** The premium status of the current profile has changed. */
export class UpgradePremium extends EventOf<
  AuthenticationBloc,
  { isPremium: boolean | null; canUpgradePackage: boolean | null }
> {}
export class FetchExplanation extends EventOf<AuthenticationBloc> {}

/**
 * - `unknown`: the session has not started, or the server is down.
 * - `loading`: the session is starting.
 * - `authenticated`: the user is a member.
 * - `public`: the user is a guest.
 * - `unauthenticated`: the user must sign in or continue as a guest.
 * - `verify`: the user is confirming an email address.
 */
export type AuthenticationStatus = 'unknown' | 'loading' | 'authenticated' | 'unauthenticated' | 'public' | 'verify'

export type AuthenticationState = {
  readonly status: AuthenticationStatus
  readonly createPublicAccountStatus: 'unknown' | 'creating' | 'created' | 'error'
  /** Why the guest account could not be created. */
  readonly errorMessage: FailureReason
  readonly user: User | null
  readonly serverStatus: ServerStatus
  readonly sessionEnd: SessionEnd | null
  /** True after a sign-out that keeps the open pages. */
  readonly keepsPages: boolean
}

/** After this time, the app opens without waiting for the server. */
const START_TIMEOUT_MS = 6000
/** The same for users with a stored session. They don't need the response to continue. */
const STORED_SESSION_TIMEOUT_MS = 1500

const initialState: AuthenticationState = {
  status: 'unknown',
  createPublicAccountStatus: 'unknown',
  errorMessage: '',
  user: null,
  serverStatus: 'NORMAL',
  sessionEnd: null,
  keepsPages: false,
}

export class AuthenticationBloc extends Bloc<AuthenticationState> {
  constructor(
    private readonly authentication = new AuthenticationRepository(),
    private readonly accounts = new AccountRepository(),
    private readonly guests = new PublicAccountRepository(),
    private readonly app = new AppRepository(),
  ) {
    super(initialState)
    this.on(AppLoaded, this.onAppLoaded, 'droppable')
    this.on(AppCheckServerStatus, this.onAppCheckServerStatus, 'restartable')
    this.on(PublicAccountCreated, this.onPublicAccountCreated, 'droppable')
    this.on(AuthenticationStatusChanged, this.onAuthenticationStatusChanged)
    this.on(AuthenticationLogoutRequested, this.onLogoutRequested, 'droppable')
    let pendingCheck = Promise.resolve()
    const checkSession = (event: SessionEndReported, emit: Emit<AuthenticationState>) => {
      pendingCheck = this.onSessionEndReported(event, emit)
      return pendingCheck
    }
    this.on(SessionEndReported, checkSession, 'droppable')
    setSessionCheck(() => pendingCheck.then(() => this.state.sessionEnd !== null))
    this.on(SessionEndDismissed, (_, emit) => emit({ sessionEnd: null }))
    this.on(UpgradePremium, this.onUpgradePremium)
    this.on(FetchExplanation, () => getCareExplanation(), 'droppable')
    this.onClose(sessionEndListeners.add((end) => this.add(new SessionEndReported({ end }))))
  }

  private async onAppLoaded({ language }: AppLoaded, emit: Emit<AuthenticationState>) {
    emit({ ...initialState, status: 'loading' })
    const hasSession = userRepository.getToken() !== null
    const start = this.start(language)
    try {
      const state = await withTimeout(hasSession ? STORED_SESSION_TIMEOUT_MS : START_TIMEOUT_MS, start)
      if (state.status === 'unauthenticated') await wait(1000)
      emit(state)
    } catch (error) {
      const isTimeout = !(error instanceof ApiError)
      if (!isTimeout || !hasSession) {
        void logError(error)
        await wait(500)
      }
      emit(await this.stateAfterError(error))
      if (isTimeout) void this.finishLate(start, emit)
    }
  }

  private async start(language?: Language): Promise<AuthenticationState> {
    const session = startSession(language)
    const serverStatus = await this.getServerStatus()
    if (serverStatus !== 'NORMAL') return serverDownState(serverStatus)
    await session
    void getCareExplanation()

    if (userRepository.isGuest) {
      void attempt(() => registerPushToken(this.accounts))
      return { ...initialState, status: 'public' }
    }
    const isMember = userRepository.token !== null && (await this.refreshMember())
    if (!isMember) return { ...initialState, status: 'unauthenticated' }
    void attempt(() => pushMessaging.subscribeToTopic(AppConfig.ALL_MEMBERS_TOPIC))
    return signedInState()
  }

  private async getServerStatus(): Promise<ServerStatus> {
    try {
      return await this.app.getStatus()
    } catch (error) {
      if (error instanceof ApiError && error.kind === 'connection') throw error
      return 'NORMAL' // an error of the status page doesn't mean that the server is down
    }
  }

  /** Updates the member's token and profile. Resolves to false if the server has rejected the login. */
  private async refreshMember(): Promise<boolean> {
    const { isSuccess, data } = await registerPushToken(this.accounts)
    const hasSignedOut = userRepository.token === null
    if (!isSuccess || !data || hasSignedOut) return false
    await attempt(() => loadCurrentProfile(this.accounts))
    await wait(300)
    return userRepository.memberId !== null
  }

  /** Returns the state after a failed start. Members stay signed in, unless the server has rejected their login. */
  private async stateAfterError(error: unknown): Promise<AuthenticationState> {
    if (isTokenRevoked(error)) {
      await userRepository.endSession()
      return { ...initialState, status: 'unauthenticated', sessionEnd: { cause: 'tokenRefused' } }
    }
    if (!isRejection(error) && userRepository.token !== null) return signedInState()
    const isTimeout = !(error instanceof ApiError)
    return { ...initialState, status: isTimeout && userRepository.isGuest ? 'public' : 'unauthenticated' }
  }

  /** Applies the result of a start that has taken too long, unless the user has signed in or out in the meantime. */
  private async finishLate(start: Promise<AuthenticationState>, emit: Emit<AuthenticationState>) {
    const token = userRepository.getToken()
    const state = await attempt(() => start)
    if (!state) return
    const isRejected = state.status === 'unauthenticated' && userRepository.getToken() === token
    if (state.serverStatus !== 'NORMAL' || isRejected) emit(state)
    else if (state.status === this.state.status) emit({ user: state.user })
  }

  private async onAppCheckServerStatus(_: AppCheckServerStatus, emit: Emit<AuthenticationState>) {
    const serverStatus = await attempt(() => this.app.getStatus())
    if (!serverStatus) return
    if (serverStatus !== 'NORMAL') emit(serverDownState(serverStatus))
    else if (this.state.serverStatus !== 'NORMAL') this.add(new AppLoaded())
  }

  private async onPublicAccountCreated(_: PublicAccountCreated, emit: Emit<AuthenticationState>) {
    emit({ createPublicAccountStatus: 'creating' })
    const { token } = userRepository
    if (token !== null) {
      // A guest account replaces the stored login of a member, so first check whether the server still rejects it.
      if (await this.refreshMember().catch((error) => !isRejection(error))) return this.add(new AppLoaded())
      if (userRepository.token === token) await userRepository.endSession()
    }
    try {
      if (!(await this.hasGuestAccount())) {
        const account = await createGuestAccount(this.guests)
        if (userRepository.token !== null) return // a link has signed a member in
        await userRepository.beginSession(account)
        void attempt(() => this.sendLanguage(userRepository.locale))
        void analyticsRepository.logCreateGuestAccount()
      }
      if (userRepository.country === null) void startSession() // loads the country
      emit({ status: 'public', createPublicAccountStatus: 'created' })
    } catch (error) {
      void logError(error)
      emit({ createPublicAccountStatus: 'error', errorMessage: reasonOf(error) })
    }
  }

  private async hasGuestAccount(): Promise<boolean> {
    if (!userRepository.isGuest) return false
    try {
      return (await registerPushToken(this.accounts)).isSuccess
    } catch (error) {
      if (isTokenRevoked(error)) return false
      throw error
    }
  }

  private async sendLanguage(language: Language): Promise<void> {
    await wait(500)
    await this.app.switchLanguage(language, null)
  }

  private async onAuthenticationStatusChanged(
    { status }: AuthenticationStatusChanged,
    emit: Emit<AuthenticationState>,
  ) {
    if (status !== 'authenticated') {
      emit({ ...initialState, status: status === 'unauthenticated' || status === 'verify' ? status : 'unknown' })
    } else if (userRepository.token !== null) {
      emit(signedInState())
      void attempt(() => pushMessaging.subscribeToTopic(AppConfig.ALL_MEMBERS_TOPIC))
      await attempt(() => this.refreshMember())
      if (this.state.status === 'authenticated') emit({ user: userRepository.getUser() })
    }
  }

  private async onLogoutRequested(
    { keepsPages = false }: AuthenticationLogoutRequested,
    emit: Emit<AuthenticationState>,
  ) {
    void attempt(() => pushMessaging.unsubscribeFromTopic(AppConfig.ALL_MEMBERS_TOPIC))
    sessionBloc().add(new SessionUpdated())
    await this.authentication.logOut()
    emit({ ...initialState, status: 'unauthenticated', keepsPages })
  }

  private async onSessionEndReported({ end }: SessionEndReported, emit: Emit<AuthenticationState>) {
    const { status, sessionEnd } = this.state
    if (status !== 'authenticated' && status !== 'public') return // during the start, `onAppLoaded` handles the error
    if (sessionEnd) return
    const token = userRepository.getToken()
    await registrationsSettled()
    const isSameSession = () => token !== null && userRepository.getToken() === token
    if (isSameSession() && (await this.isConfirmed(end)) && isSameSession()) emit({ sessionEnd: end })
  }

  /** Sends a request to check whether the session has really ended. */
  private async isConfirmed({ cause }: SessionEnd): Promise<boolean> {
    const { isGuest, profileId } = userRepository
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

export const authenticationBloc = shared(() => new AuthenticationBloc())

/** Returns false if the server may accept the same request later, for example after an error of the server. */
function isRejection(error: unknown): boolean {
  const status = error instanceof ApiError && error.kind === 'status' ? Number(error.status) : 500
  return status < 500 && ![408, 429].includes(status)
}

function signedInState(): AuthenticationState {
  return { ...initialState, status: 'authenticated', user: userRepository.getUser() }
}

function serverDownState(serverStatus: ServerStatus): AuthenticationState {
  void logError(`Server status: ServerStatus.${serverStatus}`, new Error().stack)
  return { ...initialState, serverStatus }
}
