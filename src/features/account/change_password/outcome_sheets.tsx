import i18next from 'i18next'
import type { ComponentProps } from 'react'
import type { FailureReason } from '../../../api/load_and_send'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { failureMessage } from '../../../ui/failure_message'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'

/** Asks the user to sign in again with the new password. The sheet can't be dismissed. */
export function showChangedSheet(): Promise<void> {
  const signOut = () => authenticationBloc().add(new AuthenticationLogoutRequested())
  return showSheet<void>(
    () => (
      <Outcome
        outcome="done"
        title={i18next.t('settingChangePassword.yourPasswordHasBeenChanged')}
        message={i18next.t('settingChangePassword.pleaseSignInToContinue')}
        button={i18next.t('button.login')}
        onPress={signOut}
      />
    ),
    { isDismissible: false },
  )
}

export function showNotChangedSheet(reason: FailureReason): Promise<void> {
  return showSheet<void>((close) => (
    <Outcome
      outcome="failed"
      title={i18next.t('settingChangePassword.unableToProcess')}
      message={failureMessage(reason ?? i18next.t('settingChangePassword.PleaseTryAgainLater'))}
      button={i18next.t('settingChangePassword.accept')}
      onPress={close}
    />
  ))
}

interface OutcomeProps extends ComponentProps<typeof OutcomeAnimation> {
  readonly title: string
  readonly message: string
  readonly button: string
  readonly onPress: () => void
}

function Outcome({ outcome, title, message, button, onPress }: OutcomeProps) {
  return (
    <DialogContent
      picture={<OutcomeAnimation outcome={outcome} />}
      title={title}
      buttons={[{ label: button, onPress }]}
    >
      <Text centered>{message}</Text>
    </DialogContent>
  )
}
