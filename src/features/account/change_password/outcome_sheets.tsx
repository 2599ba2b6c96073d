import i18next from 'i18next'
import { View } from 'react-native'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { LottieAnimation } from '../../../ui/pictures/lottie_animation'
import { Text } from '../../../ui/text'

/** The only way on is to sign in again. */
export function showChangedSheet(): Promise<void> {
  const signOut = () => authenticationBloc().add(new AuthenticationLogoutRequested())
  return showSheet<void>(
    () => (
      <Outcome
        animation={require('../../../../assets/lotties/check-icon.json')}
        title={i18next.t('settingChangePassword.yourPasswordHasBeenChanged')}
        message={i18next.t('settingChangePassword.pleaseSignInToContinue')}
        button={i18next.t('button.login')}
        onPress={signOut}
      />
    ),
    { isDismissible: false },
  )
}

export function showNotChangedSheet(message?: string): Promise<void> {
  return showSheet<void>((close) => (
    <Outcome
      animation={require('../../../../assets/lotties/error-icon.json')}
      title={i18next.t('settingChangePassword.unableToProcess')}
      message={message || i18next.t('settingChangePassword.PleaseTryAgainLater')}
      button={i18next.t('settingChangePassword.accept')}
      onPress={close}
    />
  ))
}

interface OutcomeProps {
  readonly animation: Parameters<typeof LottieAnimation>[0]['source']
  readonly title: string
  readonly message: string
  readonly button: string
  readonly onPress: () => void
}

function Outcome({ animation, title, message, button, onPress }: OutcomeProps) {
  return (
    <DialogContent buttons={[{ label: button, onPress }]}>
      <View style={{ alignItems: 'center' }}>
        <LottieAnimation source={animation} width={120} height={120} loop={false} />
      </View>
      <Text kind="title_3" isHeader centred>
        {title}
      </Text>
      <Text centred>{message}</Text>
    </DialogContent>
  )
}
