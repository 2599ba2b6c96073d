import { AccountRepository } from '../../../api/accounts/account_repository'
import type { CampaignData } from '../../../api/accounts/campaign'
import { ApiError } from '../../../api/api_error'
import { accepted, type FailureReason, Refusal, send } from '../../../api/load_and_send'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { startMemberSession } from '../../../authentication/member_session'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { logError } from '../../../telemetry/error_log'
import type { FormStatus, Input } from '../../../ui/inputs/input'
import { Email, Password } from '../../../ui/inputs/inputs'

export class LoginPageLoaded extends EventOf<LoginBloc, { email: string | null }> {}
export class LoginEmailChanged extends EventOf<LoginBloc, { email: string }> {}
export class LoginPasswordChanged extends EventOf<LoginBloc, { password: string }> {}
export class LoginSubmitted extends EventOf<LoginBloc> {}

export type LoginState = {
  readonly status: FormStatus
  readonly campaigns: readonly CampaignData[]
  readonly email: Input
  readonly password: Input
  /** Error code from the server, such as "USER_NOT_VERIFIED". */
  readonly errorCode: string
  readonly errorMessage: FailureReason
  readonly isOffline: boolean
}

export class LoginBloc extends Bloc<LoginState> {
  constructor(
    private readonly authentication = new AuthenticationRepository(),
    private readonly accounts = new AccountRepository(),
  ) {
    super({
      status: 'pure',
      campaigns: [],
      email: Email.pure,
      password: Password.pure,
      errorCode: '',
      errorMessage: '',
      isOffline: false,
    })
    this.on(LoginPageLoaded, this.onPageLoaded, 'restartable')
    this.on(LoginEmailChanged, ({ email }, emit) => emit({ email: Email.dirty(email) }))
    this.on(LoginPasswordChanged, ({ password }, emit) => emit({ password: Password.dirty(password) }))
    this.on(LoginSubmitted, this.onSubmitted, 'droppable')
  }

  private async onPageLoaded({ email }: LoginPageLoaded, emit: Emit<LoginState>) {
    if (email) emit({ email: Email.dirty(email), status: Email.dirty(email).error ? 'invalid' : 'pure' })
    try {
      const { isSuccess, data } = await this.accounts.getCampaigns()
      if (isSuccess) emit({ campaigns: data })
    } catch (error) {
      void logError(error)
    }
  }

  private onSubmitted(_: LoginSubmitted, emit: Emit<LoginState>) {
    const email = Email.dirty(this.state.email.value)
    const password = Password.dirty(this.state.password.value)
    if (email.error || password.error) return emit({ status: 'invalid', email, password })
    const signIn = async () => {
      const [member] = accepted(await this.authentication.logInWithEmail(email.value, password.value))
      await startMemberSession({ token: null, ...member }, null, this)
      const { memberId } = userRepository
      if (memberId !== null) void analyticsRepository.logUserLoginEvent(memberId)
    }
    return send(emit, signIn, (error) => ({
      errorCode: error instanceof Refusal ? error.code : '',
      isOffline: error instanceof ApiError && error.kind === 'connection',
    }))
  }
}
