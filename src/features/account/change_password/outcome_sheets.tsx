import { useTranslation } from 'react-i18next'
import type { FailureReason } from '../../../api/load_and_send'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { failureMessage } from '../../../ui/failure_message'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'

/** Asks the user to sign in again with the new password. The sheet can't be dismissed. */
export function showChangedSheet(): Promise<void> {
  return showSheet<void>(() => <PasswordChanged />, { isDismissible: false })
}

export function showNotChangedSheet(reason: FailureReason): Promise<void> {
  return showSheet<void>((close) => <PasswordNotChanged reason={reason} close={close} />)
}

function PasswordChanged() {
  const { t } = useTranslation()
  const signOut = () => authenticationBloc().add(new AuthenticationLogoutRequested())
  return (
    <DialogContent
      picture={<OutcomeAnimation outcome="done" />}
      title={t('settingChangePassword.yourPasswordHasBeenChanged')}
      buttons={[{ label: t('button.login'), onPress: signOut, testID: 'loginPage.loginButton' }]}
    >
      <Text centered>{t('settingChangePassword.pleaseSignInToContinue')}</Text>
    </DialogContent>
  )
}

interface PasswordNotChangedProps {
  readonly reason: FailureReason
  readonly close: () => void
}

function PasswordNotChanged({ reason, close }: PasswordNotChangedProps) {
  const { t } = useTranslation()
  return (
    <DialogContent
      picture={<OutcomeAnimation outcome="failed" />}
      title={t('settingChangePassword.unableToProcess')}
      buttons={[{ label: t('settingChangePassword.accept'), onPress: close, testID: 'loginPage.loginButton' }]}
    >
      <Text centered>{failureMessage(reason ?? t('settingChangePassword.PleaseTryAgainLater'))}</Text>
    </DialogContent>
  )
}
