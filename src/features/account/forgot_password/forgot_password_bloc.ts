import { AccountRepository } from '../../../api/accounts/account_repository'
import { type FailureReason, send } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { FormStatus, Input } from '../../../ui/inputs/input'
import { Email } from '../../../ui/inputs/inputs'

export class EmailChanged extends EventOf<ForgotPasswordBloc, { email: string }> {}
export class ForgotPasswordSubmitted extends EventOf<ForgotPasswordBloc> {}

export type ForgotPasswordState = {
  readonly status: FormStatus
  readonly email: Input
  readonly errorMessage: FailureReason
}

export class ForgotPasswordBloc extends Bloc<ForgotPasswordState> {
  constructor(
    email: string | null = null,
    private readonly accounts = new AccountRepository(),
  ) {
    super({ status: 'pure', email: email ? Email.dirty(email) : Email.pure, errorMessage: '' })
    this.on(EmailChanged, ({ email }, emit) => emit({ email: Email.dirty(email) }))
    this.on(ForgotPasswordSubmitted, this.onSubmitted, 'droppable')
  }

  private onSubmitted(_: ForgotPasswordSubmitted, emit: Emit<ForgotPasswordState>) {
    const { email } = this.state
    if (email.error) return emit({ status: 'invalid' })
    return send(emit, () => this.accounts.forgotPassword(email.value))
  }
}
