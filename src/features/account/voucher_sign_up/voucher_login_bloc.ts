import { accepted, send } from '../../../api/load_and_send'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { CarePackage } from '../../../session/care_package'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { type Input, statusOf } from '../../../ui/inputs/input'
import { Email, Password } from '../../../ui/inputs/inputs'
import { emptyVoucherForm, signInWithVoucher, type VoucherFormState } from './sign_in_with_voucher'

export class RegisterEmailLoginChanged extends EventOf<VoucherLoginBloc, { text: string }> {}
export class RegisterPasswordLoginChanged extends EventOf<VoucherLoginBloc, { text: string }> {}
export class RegisterLoginPressed extends EventOf<VoucherLoginBloc> {}

export type VoucherLoginState = VoucherFormState & { readonly emailLogin: Input; readonly passwordLogin: Input }

export class VoucherLoginBloc extends Bloc<VoucherLoginState> {
  constructor(
    private readonly packageName: CarePackage | null,
    private readonly authentication = new AuthenticationRepository(),
  ) {
    super({ ...emptyVoucherForm, emailLogin: Email.pure, passwordLogin: Password.pure })
    this.on(RegisterEmailLoginChanged, ({ text }, emit) => emit({ emailLogin: Email.dirty(text) }))
    this.on(RegisterPasswordLoginChanged, ({ text }, emit) => emit({ passwordLogin: Password.dirty(text) }))
    this.on(RegisterLoginPressed, this.onLoginPressed, 'droppable')
  }

  private onLoginPressed(_: RegisterLoginPressed, emit: Emit<VoucherLoginState>) {
    const { emailLogin, passwordLogin } = this.state
    if (statusOf(emailLogin, passwordLogin) !== 'valid') return emit({ status: 'invalid' })

    return send(emit, async () => {
      const [member] = accepted(await this.authentication.logInWithEmail(emailLogin.value, passwordLogin.value))
      if (!member) throw new Error('The sign-in response contains no member')
      void analyticsRepository.logEvent('login', { method: 'App' })
      return { packageData: await signInWithVoucher(member, this.packageName, this) }
    })
  }
}
