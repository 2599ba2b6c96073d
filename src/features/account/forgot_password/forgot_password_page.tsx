import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormPage } from '../../../ui/forms/form_page'
import { EmailWidget } from '../../../ui/forms/person_fields'
import { useSubmission } from '../../../ui/forms/submission'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { backToLogin } from '../back_to_login'
import { MailPicture } from '../mail_picture'
import { EmailChanged, ForgotPasswordBloc, ForgotPasswordSubmitted } from './forgot_password_bloc'

export function ForgotPasswordPage({ email: initialEmail }: Routes['/forgot-password']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ForgotPasswordBloc(initialEmail))
  const { status, email } = useBlocState(bloc, (state) => state)
  useSubmission(bloc, {
    onSuccess: (state) => replaceAll('/forgot-password-success', { email: state.email.value }),
  })

  const submit = () => bloc.add(new ForgotPasswordSubmitted())
  return (
    <FormPage title={t('forgotPasswordPage.title')} onBack={backToLogin}>
      <View style={{ alignItems: 'center' }}>
        <MailPicture width={180} />
      </View>
      <Text centered>{t('forgotPasswordPage.description')}</Text>
      <EmailWidget
        input={email}
        status={status}
        onChanged={(text) => bloc.add(new EmailChanged({ email: text }))}
        onSubmit={submit}
        testID="forgot-email-input"
      />
      <Button label={t('forgotPasswordPage.submitBtn')} onPress={submit} testID="forgotPasswordPage.submitBtn" />
    </FormPage>
  )
}
