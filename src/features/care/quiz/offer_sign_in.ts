import { showAskExitingAccountModal } from '../../../ui/dialogs/confirmations'
import { push } from '../../../ui/navigation/navigation'

/** The e-mail address belongs to an account: its owner can go on with that one. */
export function offerSignIn(email: string | undefined): void {
  void showAskExitingAccountModal((close) => {
    close()
    void push('/login', email ? { email, from: '/care/quiz' } : {})
  })
}
