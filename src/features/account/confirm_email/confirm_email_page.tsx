import { useCallback, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator } from 'react-native'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { failureMessage } from '../../../ui/failure_message'
import { useLinkOpenedAgain } from '../../../ui/navigation/link_opened_again'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'
import { HomeOrLoginButton } from '../home_or_login_button'
import { MailPicture } from '../mail_picture'
import { OtherAccountPage } from '../other_account_page'
import { AccountSwitched, ConfirmEmailBloc, Verified } from './confirm_email_bloc'

export function ConfirmEmailPage({ uri = '' }: Routes['/confirm-email']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ConfirmEmailBloc())
  const { status, otherAccount, errorMessage } = useBlocState(bloc, (state) => state)
  const verify = useCallback(() => bloc.add(new Verified({ uri })), [bloc, uri])
  useEffect(verify, [verify])
  useLinkOpenedAgain(() => status === 'failure' && verify())
  useBlocListener(bloc, (_, now) => {
    if (now.status === 'success') replaceAll('/switch-profile')
  })

  if (status === 'otherAccount') {
    return (
      <OtherAccountPage
        picture={<MailPicture />}
        title={t('confirmEmailPage.confirmed')}
        account={otherAccount}
        onSwitch={() => bloc.add(new AccountSwitched())}
      />
    )
  }
  if (status === 'failure') {
    return (
      <MessagePage
        picture={<MailPicture />}
        title={t('confirmEmailPage.failed')}
        buttons={
          <>
            {!errorMessage && <Button label={t('app.tryAgain')} onPress={verify} />}
            <HomeOrLoginButton kind={errorMessage ? 'primary' : 'secondary'} />
          </>
        }
      >
        <Text centered>{failureMessage(errorMessage)}</Text>
      </MessagePage>
    )
  }
  return (
    <MessagePage buttons={null}>
      <ActivityIndicator size="large" color={colors.primary} aria-hidden />
      <Text centered color="textSoft">
        {t('confirmEmailPage.confirming')}
      </Text>
    </MessagePage>
  )
}
