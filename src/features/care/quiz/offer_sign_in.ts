import { showAskExitingAccountModal } from '../../../ui/dialogs/confirmations'
import { push } from '../../../ui/navigation/navigation'

/** Tells the user that the email address already has an account, and offers to sign in. */
export function offerSignIn(email: string | undefined): void {
  void showAskExitingAccountModal((close) => {
    close()
    void push('/login', email ? { email, from: '/care/quiz' } : {})
  })
}
