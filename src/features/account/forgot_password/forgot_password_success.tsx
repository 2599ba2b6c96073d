import { useTranslation } from 'react-i18next'
import type { Routes } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { HomeOrLoginButton } from '../home_or_login_button'
import { MailPicture } from '../mail_picture'

export function ForgotPasswordSuccess({ email = '' }: Routes['/forgot-password-success']) {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={<MailPicture />}
      title={t('forgotPasswordPage.resetPassword')}
      buttons={<HomeOrLoginButton email={email} />}
    >
      <Text centered>{t('forgotPasswordPage.resetPasswordMessage', { email })}</Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('forgotPasswordPage.checkSpam')}
      </Text>
    </MessagePage>
  )
}
