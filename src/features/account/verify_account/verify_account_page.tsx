import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { useSubmission } from '../../../ui/forms/submission'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { MailPicture } from '../mail_picture'
import { ResendEmail, TimerStart, VerifyAccountBloc } from './verify_account_bloc'

export function VerifyAccountPage({ email }: Routes['/verify-account']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new VerifyAccountBloc())
  const delay = useBlocState(bloc, (state) => state.resendConfirmDelay)
  useEffect(() => bloc.add(new TimerStart()), [bloc])
  useSubmission(bloc, {
    onSuccess: () =>
      void showAppAlertDialog({
        content: t('verifyAccountPage.emailSent'),
        isDismissible: true,
      }),
  })

  const resendLabel = t('verifyAccountPage.resendEmailBtn')
  return (
    <MessagePage
      picture={<MailPicture />}
      title={t('verifyAccountPage.title')}
      buttons={
        <>
          {email && (
            <Button
              label={delay > 0 ? `${resendLabel} (${delay})` : resendLabel}
              kind="outlined"
              isDisabled={delay > 0}
              onPress={() => bloc.add(new ResendEmail({ email }))}
              testID="verifyAccountPage.resendEmailBtn"
            />
          )}
          <Button
            label={t('verifyAccountPage.backBtn')}
            kind="secondary"
            onPress={() => replaceAll('/login', { email })}
          />
        </>
      }
    >
      {email && (
        <View style={{ alignSelf: 'stretch' }}>
          <Text centered color="primary">
            {t('verifyAccountPage.description1')}
          </Text>
          <Text kind="headline" color="primary" centered shrinks>
            {email}
          </Text>
        </View>
      )}
      <Text centered>{t('verifyAccountPage.description2')}</Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('forgotPasswordPage.checkSpam')}
      </Text>
    </MessagePage>
  )
}
