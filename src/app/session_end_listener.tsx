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

export function listenToSessionEnd(bloc: AuthenticationBloc): () => void {
  let close = (): void => {}
  return bloc.subscribe((before, { sessionEnd }) => {
    if (before.sessionEnd === sessionEnd) return
    close()
    if (sessionEnd) close = showSessionEnd(bloc, sessionEnd)
  })
}

function showSessionEnd(bloc: AuthenticationBloc, end: SessionEnd): () => void {
  const sessionEndedText = i18next.t(userRepository.isGuest ? 'error.guestSessionEnded' : 'error.sessionEnded')
  const title = end.cause === 'profileClosed' ? end.message : sessionEndedText
  const { answer, close } = openDialog<'OK'>(
    'dialog',
    (answerWith) => (
      <DialogContent title={title} buttons={[{ label: 'OK', kind: 'danger', onPress: () => answerWith('OK') }]} />
    ),
    { isDismissible: 'byBackButton', isAppWide: true, testID: 'blocked_dialog' },
  )
  void answer.then((given) => bloc.add(given ? new AuthenticationLogoutRequested() : new SessionEndDismissed()))
  return close
}
