import { accepted, type FailureReason, reasonOf } from '../../../api/load_and_send'
import { AuthenticationRepository } from '../../../authentication/authentication_repository'
import { startMemberSession, usernameOfOtherAccount } from '../../../authentication/member_session'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import { wait } from '../../../core/wait'

/** `uri` is the link from the email. */
export class Verified extends EventOf<ConfirmEmailBloc, { uri: string }> {}
export class AccountSwitched extends EventOf<ConfirmEmailBloc> {}

export type ConfirmEmailState = {
  /** `otherAccount`: the link is not for the current account, so the page asks whether to switch accounts. */
  readonly status: 'initial' | 'otherAccount' | 'success' | 'failure'
  readonly otherAccount: string
  readonly errorMessage: FailureReason
}

export class ConfirmEmailBloc extends Bloc<ConfirmEmailState> {
  /** The server returns this token only once per link. If the sign-in fails, the next attempt reuses the token. */
  private signInToken: string | null = null

  constructor(private readonly authentication = new AuthenticationRepository()) {
    super({ status: 'initial', otherAccount: '', errorMessage: '' })
    this.on(Verified, this.onVerified, 'droppable')
    this.on(AccountSwitched, (_, emit) => this.signIn(emit), 'droppable')
  }

  private async onVerified({ uri }: Verified, emit: Emit<ConfirmEmailState>) {
    emit({ status: 'initial' })
    await wait(1000)
    try {
      if (!this.signInToken) {
        const code = decodeURIComponent(new URL(uri).pathname.split('/').at(-1) ?? '')
        if (!code) return emit({ status: 'failure' })
        this.signInToken = accepted(await this.authentication.confirmEmail(code))?.token ?? null
      }
      const otherAccount = this.signInToken && (await usernameOfOtherAccount(this.signInToken))
      if (otherAccount) emit({ status: 'otherAccount', otherAccount })
      else await this.signIn(emit)
    } catch (error) {
      emit({ status: 'failure', errorMessage: reasonOf(error) })
    }
  }

  private async signIn(emit: Emit<ConfirmEmailState>) {
    emit({ status: 'initial' })
    try {
      await startMemberSession({ token: this.signInToken }, null, this)
      emit({ status: 'success' })
    } catch (error) {
      emit({ status: 'failure', errorMessage: reasonOf(error) })
    }
  }
}
