import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { CarePackage } from '../../../session/care_package'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { type Input, statusOf } from '../../../ui/inputs/input'
import { Email, Password } from '../../../ui/inputs/inputs'
import { closed, type Entrance, enter, refused } from './voucher_entrance'

export class RegisterEmailLoginChanged extends EventOf<RegisterLoginBloc, { text: string }> {}
export class RegisterPasswordLoginChanged extends EventOf<RegisterLoginBloc, { text: string }> {}
export class RegisterLoginPressed extends EventOf<RegisterLoginBloc> {}

export type RegisterLoginState = Entrance & { readonly emailLogin: Input; readonly passwordLogin: Input }

/** Signs in somebody who holds a voucher for Care, and has an account already. */
export class RegisterLoginBloc extends Bloc<RegisterLoginState> {
  constructor(
    private readonly packageName: CarePackage | null,
    private readonly authentication = new AuthenticationRepository(),
  ) {
    super({ ...closed, emailLogin: Email.pure, passwordLogin: Password.pure })
    this.on(RegisterEmailLoginChanged, ({ text }, emit) => emit({ emailLogin: Email.dirty(text) }))
    this.on(RegisterPasswordLoginChanged, ({ text }, emit) => emit({ passwordLogin: Password.dirty(text) }))
    this.on(RegisterLoginPressed, this.onLoginPressed, 'droppable')
  }

  private async onLoginPressed(_: RegisterLoginPressed, emit: Emit<RegisterLoginState>) {
    const { emailLogin, passwordLogin } = this.state
    const status = statusOf(emailLogin, passwordLogin)
    if (status !== 'valid') return emit({ status })

    emit({ status: 'submissionInProgress' })
    try {
      const reply = await this.authentication.logInWithEmail(emailLogin.value, passwordLogin.value)
      const [member] = reply.data
      if (!reply.isSuccess || !member) return emit(refused(reply.message))
      void analyticsRepository.logEvent('login', { method: 'App' })
      emit(await enter(member, this.packageName, this))
    } catch {
      emit(refused(null))
    }
  }
}
