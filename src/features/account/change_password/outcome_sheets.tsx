import i18next from 'i18next'
import type { ComponentProps } from 'react'
import type { FailureReason } from '../../../api/load_and_send'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { OutcomeSign } from '../../../ui/pictures/outcome_sign'
import { Text } from '../../../ui/text'
import { whyItFailed } from '../../../ui/why_it_failed'

/** The sheet cannot be dismissed: the user has to sign in again with the new password. */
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
      message={whyItFailed(reason ?? i18next.t('settingChangePassword.PleaseTryAgainLater'))}
      button={i18next.t('settingChangePassword.accept')}
      onPress={close}
    />
  ))
}

interface OutcomeProps extends ComponentProps<typeof OutcomeSign> {
  readonly title: string
  readonly message: string
  readonly button: string
  readonly onPress: () => void
}

function Outcome({ outcome, title, message, button, onPress }: OutcomeProps) {
  return (
    <DialogContent picture={<OutcomeSign outcome={outcome} />} title={title} buttons={[{ label: button, onPress }]}>
      <Text centred>{message}</Text>
    </DialogContent>
  )
}
