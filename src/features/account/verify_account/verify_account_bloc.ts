import { AccountRepository } from '../../../api/accounts/account_repository'
import { initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { countDown, wait } from '../../../core/wait'

export class TimerStart extends EventOf<VerifyAccountBloc> {}
class TimerTicked extends EventOf<VerifyAccountBloc, { duration: number }> {}
export class ResendEmail extends EventOf<VerifyAccountBloc, { email: string }> {}

export type VerifyAccountState = LoadState & {
  /** Seconds until the user can request another email. */
  readonly resendConfirmDelay: number
}

const DELAY = 30

export class VerifyAccountBloc extends Bloc<VerifyAccountState> {
  constructor(private readonly accounts = new AccountRepository()) {
    super({ ...initialLoadState, resendConfirmDelay: DELAY })
    this.on(TimerStart, this.onTimerStart)
    this.on(TimerTicked, ({ duration }, emit) => emit({ resendConfirmDelay: duration }))
    this.on(ResendEmail, this.onResendEmail, 'droppable')
  }

  private onTimerStart(_: TimerStart, emit: Emit<VerifyAccountState>) {
    emit({ status: 'initial', resendConfirmDelay: DELAY })
    this.onClose(countDown(DELAY, (remaining) => this.add(new TimerTicked({ duration: remaining }))))
  }

  private async onResendEmail({ email }: ResendEmail, emit: Emit<VerifyAccountState>) {
    if (this.state.resendConfirmDelay > 0) return
    const resend = async () => {
      await wait(3000)
      return this.accounts.resendEmail(email)
    }
    await load(emit, resend)
    if (this.state.status === 'success') this.add(new TimerStart())
  }
}
