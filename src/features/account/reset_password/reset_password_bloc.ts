import { AccountRepository } from '../../../api/accounts/account_repository'
import { accepted, type FailureReason, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { attempt } from '../../../telemetry/error_log'
import { type FormStatus, type Input, statusOf } from '../../../ui/inputs/input'
import { ConfirmPassword, Password } from '../../../ui/inputs/inputs'

export class NewPasswordChanged extends EventOf<ResetPasswordBloc, { password: string }> {}
export class ConfirmNewPasswordChanged extends EventOf<ResetPasswordBloc, { password: string }> {}
export class ResetPasswordSubmitted extends EventOf<ResetPasswordBloc, { token: string }> {}

export type ResetPasswordState = {
  readonly status: FormStatus
  readonly newPassword: Input
  readonly confirmNewPassword: Input
  readonly errorMessage: FailureReason
}

export class ResetPasswordBloc extends Bloc<ResetPasswordState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({ status: 'pure', newPassword: Password.pure, confirmNewPassword: ConfirmPassword.pure, errorMessage: '' })
    this.on(NewPasswordChanged, ({ password }, emit) =>
      emit({
        newPassword: Password.dirty(password),
        confirmNewPassword: ConfirmPassword.dirty(this.state.confirmNewPassword.value, password),
      }),
    )
    this.on(ConfirmNewPasswordChanged, ({ password }, emit) =>
      emit({ confirmNewPassword: ConfirmPassword.dirty(password, this.state.newPassword.value) }),
    )
    this.on(ResetPasswordSubmitted, this.onSubmitted, 'droppable')
  }

  private onSubmitted({ token }: ResetPasswordSubmitted, emit: Emit<ResetPasswordState>) {
    const { newPassword, confirmNewPassword } = this.state
    if (statusOf(newPassword, confirmNewPassword) !== 'valid') return emit({ status: 'invalid' })
    const passwords = { newPassword: newPassword.value, confirmNewPassword: confirmNewPassword.value }
    return send(emit, async () => {
      const account = accountInResetToken(token)
      const isValid = async () => accepted(await this.accounts.checkPassword(account ?? '', newPassword.value))
      await sendOrFind<unknown>(
        async () => accepted(await this.accounts.resetPassword({ ...passwords, token })),
        // If the request fails, check whether the server has changed the password anyway.
        async () => (account !== null && (await attempt(isValid))) || null,
        1,
      )
    })
  }
}

/** Returns the username in the token. Does not check the signature, because the server does this. */
export function accountInResetToken(token: string): string | null {
  const [, payload, signature, ...others] = token.split('.')
  if (!payload || signature === undefined || others.length > 0) throw new Error('Invalid token.')
  // `atob` can't decode UTF-8, but `decodeURIComponent` can.
  const bytes = atob(payload.replaceAll('-', '+').replaceAll('_', '/'))
  const claims: unknown = JSON.parse(decodeURIComponent(Array.from(bytes, percentEncoded).join('')))
  if (typeof claims !== 'object' || claims === null) throw new Error('Invalid payload.')
  return 'username' in claims && typeof claims.username === 'string' ? claims.username : null
}

function percentEncoded(byte: string): string {
  return `%${byte.charCodeAt(0).toString(16).padStart(2, '0')}`
}
