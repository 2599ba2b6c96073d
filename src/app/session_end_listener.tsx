import i18next from 'i18next'
import {
  type AuthenticationBloc,
  AuthenticationLogoutRequested,
  SessionEndDismissed,
} from '../authentication/authentication_bloc'
import type { SessionEnd } from '../session/session_end'
import { userRepository } from '../session/user_repository'
import { DialogContent } from '../ui/dialogs/alerts'
import { openDialog } from '../ui/dialogs/dialog_stack'
import { push } from '../ui/navigation/navigation'

export function listenToSessionEnd(bloc: AuthenticationBloc): () => void {
  let close = (): void => {}
  return bloc.subscribe((before, { sessionEnd }) => {
    if (before.sessionEnd === sessionEnd) return
    close()
    if (sessionEnd) close = showSessionEnd(bloc, sessionEnd)
  })
}

function showSessionEnd(bloc: AuthenticationBloc, end: SessionEnd): () => void {
  const { isGuest } = userRepository
  const canSignIn = end.cause === 'tokenRefused' && !isGuest
  const sessionEndedText = i18next.t(isGuest ? 'error.guestSessionEnded' : 'error.sessionEnded')
  const title = end.cause === 'profileClosed' ? end.message : sessionEndedText
  const label = i18next.t(canSignIn ? 'button.login' : 'noInternetDialog.close')
  const { answer, close } = openDialog<'signOut'>(
    'dialog',
    (answerWith) => <DialogContent title={title} buttons={[{ label, onPress: () => answerWith('signOut') }]} />,
    { isDismissible: 'byBackButton', isAppWide: true, testID: 'blocked_dialog' },
  )
  void answer.then((given) => {
    if (!given) return bloc.add(new SessionEndDismissed())
    if (canSignIn) openLoginAfterSignOut(bloc)
    bloc.add(new AuthenticationLogoutRequested())
  })
  return close
}

function openLoginAfterSignOut(bloc: AuthenticationBloc): void {
  const stop = bloc.subscribe((_, { sessionEnd }) => {
    if (sessionEnd) return
    stop()
    void push('/login')
  })
}
