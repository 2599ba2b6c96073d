import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { TextField } from '../../../ui/forms/text_field'
import { errorToShow } from '../../../ui/inputs/input'
import type { Routes } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { AccountOfPassword } from '../password_fields'
import {
  ChangePasswordBloc,
  ChangePasswordSubmitted,
  SettingConfirmPasswordChanged,
  SettingNewPasswordChanged,
} from './change_password_bloc'
import { showChangedSheet, showNotChangedSheet } from './outcome_sheets'

export function ChangePasswordPage({ currentPassword }: Routes['/change-password']) {
  const { t } = useTranslation()
  const username = useSession((user) => user.username)
  const bloc = useBloc(() => new ChangePasswordBloc(currentPassword))
  const { status, newPassword, confirmNewPassword } = useBlocState(bloc, (state) => state)
  const [isMasked, setIsMasked] = useState(true)
  const mask = { isMasked, onMaskPressed: () => setIsMasked(!isMasked) }
  useSubmission(bloc, {
    onSuccess: () => void showChangedSheet(),
    onFailure: ({ errorMessage }) => showNotChangedSheet(errorMessage),
  })

  const submit = () => bloc.add(new ChangePasswordSubmitted())
  return (
    <FormPage title={t('settingChangePassword.changePassword')}>
      <Text>{t('settingChangePassword.pleaseEnterYourNewPassword')}</Text>
      <AccountOfPassword name={username ?? ''} />
      <TextField
        label={t('label.newPassword')}
        kind="newPassword"
        value={newPassword.value}
        onChange={(text) => bloc.add(new SettingNewPasswordChanged({ password: text }))}
        error={errorToShow(newPassword, status)}
        autoFocus
        {...mask}
        testID="settingChangePassword.newPassword"
      />
      <TextField
        label={t('label.confirmNewPassword')}
        kind="newPassword"
        value={confirmNewPassword.value}
        onChange={(text) => bloc.add(new SettingConfirmPasswordChanged({ password: text }))}
        error={errorToShow(confirmNewPassword, status)}
        {...mask}
        onSubmit={submit}
        testID="settingChangePassword.confirmNewPassword"
      />
      <Button label={t('settingChangePassword.changePassword')} onPress={submit} testID="loginPage.loginButton" />
    </FormPage>
  )
}
