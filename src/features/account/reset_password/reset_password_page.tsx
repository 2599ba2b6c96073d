import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { backToLogin } from '../back_to_login'
import { HomeOrLoginButton } from '../home_or_login_button'
import { MailPicture } from '../mail_picture'
import { AccountOfPassword, PasswordField } from '../password_fields'
import {
  accountInResetToken,
  ConfirmNewPasswordChanged,
  NewPasswordChanged,
  ResetPasswordBloc,
  ResetPasswordSubmitted,
} from './reset_password_bloc'

export function ResetPasswordPage({ token }: Routes['/reset-password']) {
  const account = useMemo(() => {
    try {
      return { name: accountInResetToken(token) }
    } catch {
      return null
    }
  }, [token])
  return account ? <ResetPasswordForm token={token} account={account.name} /> : <InvalidLink />
}

function ResetPasswordForm({ token, account }: { readonly token: string; readonly account: string | null }) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ResetPasswordBloc())
  const { status, newPassword, confirmNewPassword } = useBlocState(bloc, (state) => state)
  useSubmission(bloc, {
    onSuccess: async () => {
      const goToLogin = await showAppAlertDialog({
        content: t('resetPasswordPage.successMsg'),
        buttons: [{ label: t('resetPasswordPage.goToLoginBtn'), answer: true }],
      })
      if (goToLogin) replaceAll('/login', { email: account })
    },
  })

  const submit = () => bloc.add(new ResetPasswordSubmitted({ token }))
  return (
    <FormPage title={t('resetPasswordPage.title')} onBack={backToLogin}>
      {account && <AccountOfPassword name={account} />}
      <PasswordField
        label={t('label.newPassword')}
        kind="newPassword"
        input={newPassword}
        status={status}
        onChanged={(text) => bloc.add(new NewPasswordChanged({ password: text }))}
        note={t('validation.passwordLength')}
        testID="reset-password-input"
      />
      <PasswordField
        label={t('label.confirmNewPassword')}
        kind="newPassword"
        input={confirmNewPassword}
        status={status}
        onChanged={(text) => bloc.add(new ConfirmNewPasswordChanged({ password: text }))}
        onSubmit={submit}
        testID="reset-confirm-password-input"
      />
      <Button label={t('resetPasswordPage.submitBtn')} onPress={submit} testID="resetPasswordPage.submitBtn" />
    </FormPage>
  )
}

function InvalidLink() {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={<MailPicture />}
      title={t('resetPasswordPage.invalidLinkTitle')}
      buttons={
        <>
          <Button label={t('resetPasswordPage.newLinkBtn')} onPress={() => replaceAll('/forgot-password')} />
          <HomeOrLoginButton kind="secondary" />
        </>
      }
    >
      <Text centered>{t('resetPasswordPage.invalidLink')}</Text>
    </MessagePage>
  )
}
