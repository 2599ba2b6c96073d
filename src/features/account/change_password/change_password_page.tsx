import i18next from 'i18next'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { userRepository } from '../../../session/user_repository'
import { DialogContent } from '../../../ui/alerts'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showSheet } from '../../../ui/dialog_stack'
import { FormPage } from '../../../ui/form_page'
import { LottieAnimation } from '../../../ui/lottie_animation'
import type { Routes } from '../../../ui/navigation'
import { useSubmission } from '../../../ui/submission'
import { Text } from '../../../ui/text'
import { TextField } from '../../../ui/text_field'
import { AccountOfPassword } from '../password_field'
import {
  ChangePasswordBloc,
  ChangePasswordSubmitted,
  SettingConfirmPasswordChanged,
  SettingNewPasswordChanged,
} from './change_password_bloc'

export function ChangePasswordPage({ currentPassword }: Routes['/change-password']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ChangePasswordBloc(currentPassword))
  const { status, newPassword, confirmNewPassword } = useBlocState(bloc, (state) => state)
  const isFresh = status === 'pure'
  const [isMasked, setIsMasked] = useState(true)
  const mask = { isMasked, onMaskPressed: () => setIsMasked(!isMasked) }
  useSubmission(bloc, {
    onSuccess: () => void showChangedSheet(),
    onFailure: ({ errorMessage }) => {
      void showNotChangedSheet(errorMessage)
      return true
    },
  })

  const submit = () => bloc.add(new ChangePasswordSubmitted())
  return (
    <FormPage title={t('settingChangePassword.changePassword')}>
      <Text>{t('settingChangePassword.pleaseEnterYourNewPassword')}</Text>
      <AccountOfPassword name={userRepository.username ?? ''} />
      <TextField
        label={t('settingChangePassword.newPassword')}
        kind="newPassword"
        value={newPassword.value}
        onChange={(text) => bloc.add(new SettingNewPasswordChanged(text))}
        error={isFresh ? null : newPassword.error}
        autoFocus
        {...mask}
        testID="settingChangePassword.newPassword"
      />
      <TextField
        label={t('settingChangePassword.confirmNewPassword')}
        kind="newPassword"
        value={confirmNewPassword.value}
        onChange={(text) => bloc.add(new SettingConfirmPasswordChanged(text))}
        error={isFresh ? null : confirmNewPassword.error}
        {...mask}
        onSubmit={submit}
        testID="settingChangePassword.confirmNewPassword"
      />
      <Button
        label={t('settingChangePassword.changePassword')}
        onPress={submit}
        testID="settingChangePassword.changePassword"
      />
    </FormPage>
  )
}

/** The only way on is to sign in again. */
function showChangedSheet(): Promise<void> {
  const signOut = () => authenticationBloc().add(new AuthenticationLogoutRequested())
  return showSheet<void>(
    () => (
      <Outcome
        animation={require('../../../../assets/lotties/check-icon.json')}
        title={i18next.t('settingChangePassword.yourPasswordHasBeenChanged')}
        message={i18next.t('settingChangePassword.pleaseSignInToContinue')}
        button={i18next.t('settingChangePassword.signIn')}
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
    <DialogContent buttons={<Button label={button} onPress={onPress} style={{ flex: 1 }} />}>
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
