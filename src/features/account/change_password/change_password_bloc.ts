import { AccountRepository } from '../../../api/accounts/account_repository'
import { accepted, type FailureReason, send } from '../../../api/load_and_send'
import { sendOrFind } from '../../../api/lost_response'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { type FormStatus, type Input, statusOf } from '../../../ui/inputs/input'
import { ConfirmPassword, Password } from '../../../ui/inputs/inputs'

export class SettingNewPasswordChanged extends EventOf<ChangePasswordBloc, { password: string }> {}
export class SettingConfirmPasswordChanged extends EventOf<ChangePasswordBloc, { password: string }> {}
export class ChangePasswordSubmitted extends EventOf<ChangePasswordBloc> {}

export type ChangePasswordState = {
  readonly status: FormStatus
  readonly newPassword: Input
  readonly confirmNewPassword: Input
  readonly errorMessage: FailureReason
}

export class ChangePasswordBloc extends Bloc<ChangePasswordState> {
  constructor(
    private readonly currentPassword: string,
    private readonly accounts = new AccountRepository(),
  ) {
    super({ status: 'pure', newPassword: Password.pure, confirmNewPassword: ConfirmPassword.pure, errorMessage: '' })
    this.on(SettingNewPasswordChanged, ({ password }, emit) =>
      emit({
        newPassword: Password.dirty(password),
        confirmNewPassword: ConfirmPassword.dirty(this.state.confirmNewPassword.value, password),
      }),
    )
    this.on(SettingConfirmPasswordChanged, ({ password }, emit) =>
      emit({ confirmNewPassword: ConfirmPassword.dirty(password, this.state.newPassword.value) }),
    )
    this.on(ChangePasswordSubmitted, this.onSubmitted, 'droppable')
  }

  private onSubmitted(_: ChangePasswordSubmitted, emit: Emit<ChangePasswordState>) {
    const { newPassword, confirmNewPassword } = this.state
    if (statusOf(newPassword, confirmNewPassword) !== 'valid') return emit({ status: 'invalid' })
    return send(emit, async () => {
      await wait(1000)
      const passwords = {
        username: userRepository.username ?? '',
        password: this.currentPassword,
        newPassword: newPassword.value,
        confirmNewPassword: confirmNewPassword.value,
      }
      const isNewPasswordValid = async () =>
        accepted(await this.accounts.checkPassword(passwords.username, newPassword.value))
      await sendOrFind<unknown>(
        async () => accepted(await this.accounts.changePassword(passwords)),
        // If the request fails, check whether the server has changed the password anyway.
        async () => (newPassword.value !== this.currentPassword && (await attempt(isNewPasswordValid))) || null,
        1,
      )
    })
  }
}
