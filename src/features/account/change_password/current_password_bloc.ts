import { AccountRepository } from '../../../api/accounts/account_repository'
import { ApiError } from '../../../api/api_error'
import { type FailureReason, Refusal, send } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'
import { userRepository } from '../../../session/user_repository'
import type { FormStatus, Input } from '../../../ui/inputs/input'
import { Password } from '../../../ui/inputs/inputs'

export class CurrentPasswordChanged extends EventOf<CurrentPasswordBloc, { password: string }> {}
export class CurrentPasswordSubmitted extends EventOf<CurrentPasswordBloc> {}

export type CurrentPasswordState = {
  readonly status: FormStatus
  readonly currentPassword: Input
  readonly errorMessage: FailureReason
  readonly isIncorrect: boolean
}

export class CurrentPasswordBloc extends Bloc<CurrentPasswordState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({ status: 'pure', errorMessage: '', currentPassword: Password.pure, isIncorrect: false })
    this.on(CurrentPasswordChanged, ({ password }, emit) => emit({ currentPassword: Password.dirty(password) }))
    this.on(CurrentPasswordSubmitted, this.onSubmitted, 'droppable')
  }

  private onSubmitted(_: CurrentPasswordSubmitted, emit: Emit<CurrentPasswordState>) {
    const { currentPassword } = this.state
    if (currentPassword.error) return emit({ status: 'invalid' })
    const check = async () => {
      await wait(1000)
      return this.accounts.checkPassword(userRepository.username ?? '', currentPassword.value)
    }
    return send(emit, check, (error) => ({
      isIncorrect: error instanceof Refusal || (error instanceof ApiError && error.status === 401),
    }))
  }
}
