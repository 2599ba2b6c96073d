import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { AppConfig } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { checkNewVersion } from '../../../state/check_new_version'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { checkConnection } from '../../../ui/check_connection'
import { showErrorAlert } from '../../../ui/dialogs/alerts'
import { DividerWithText } from '../../../ui/divider_with_text'
import { FormPage } from '../../../ui/forms/form_page'
import { EmailWidget } from '../../../ui/forms/person_fields'
import { useSubmission } from '../../../ui/forms/submission'
import { useDoubleBackToExit, useHasPageBelow } from '../../../ui/navigation/back_press'
import { goHome } from '../../../ui/navigation/go_home'
import { pop, push, type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { ChangeLanguageButtonWidget } from '../../../ui/pages/change_language_button'
import { Text } from '../../../ui/text'
import { CurrentPasswordField } from '../password_fields'
import { CampaignList } from './campaign_list'
import { LoginBloc, LoginEmailChanged, LoginPageLoaded, LoginPasswordChanged, LoginSubmitted } from './login_bloc'
import { LoginHeader } from './login_header'

export function LoginPage({
  email = null,
  from,
  signInWithVelmorDNA = false,
  onLoginSuccess = () => replaceAll('/switch-profile', { from }),
}: Routes['/login']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new LoginBloc())
  const state = useBlocState(bloc, (state) => state)
  const hasPageBelow = useHasPageBelow()

  useEffect(() => bloc.add(new LoginPageLoaded({ email })), [bloc, email])
  useEffect(() => void checkConnection(), [])
  useEffect(() => {
    const checkForUpdate = () => void checkNewVersion.showDialogIfNewVersion()
    checkForUpdate()
    return onAppResumed(checkForUpdate)
  }, [])
  useDoubleBackToExit()
  useSubmission(bloc, {
    onSuccess: onLoginSuccess,
    onFailure: ({ errorCode, email, errorMessage, isOffline }) => {
      if (errorCode === 'USER_NOT_VERIFIED') return replaceAll('/verify-account', { email: email.value })
      const message = errorMessage || t(isOffline ? 'loginPage.noInternetConnection' : 'loginPage.loginFailed')
      void showErrorAlert(message, undefined, 'loginPage_alertDialog')
    },
  })

  const submit = () => bloc.add(new LoginSubmitted())
  const { isCare } = AppConfig
  const isAfterQuiz = from === '/care/quiz-have-dna-result'
  const canCreateAccount = !isCare || (from !== '/care/quiz' && !signInWithVelmorDNA)
  return (
    <FormPage onBack={hasPageBelow ? pop : leaveLogin} bottom={<ChangeLanguageButtonWidget />}>
      <LoginHeader isCare={isCare && !signInWithVelmorDNA} />
      {isCare && isAfterQuiz && <Text centered>{t('loginPage.usingAccountFromVelmorDNA')}</Text>}
      <EmailWidget
        label={t('loginPage.emailLabel')}
        input={state.email}
        status={state.status}
        onChanged={(text) => bloc.add(new LoginEmailChanged({ email: text }))}
        kind="username"
        testID="loginPage.emailInput"
      />
      <CurrentPasswordField
        account={state.email.value}
        label={t('loginPage.passwordLabel')}
        input={state.password}
        // Show no error until the user edits the password or submits the form.
        status={state.password.isPure ? 'pure' : state.status}
        onChanged={(text) => bloc.add(new LoginPasswordChanged({ password: text }))}
        autoFocus={Boolean(email)}
        onSubmit={submit}
      />
      <Button label={t('button.login')} onPress={submit} testID="loginPage.loginButton" />
      {canCreateAccount && (
        <Button
          label={t('loginPage.createAccountButton')}
          kind="outlined"
          onPress={() => push('/register', { signUpMethod: 'login_page' })}
          testID="loginPage.createAccountButton"
        />
      )}
      {isCare && !isAfterQuiz && <DividerWithText word={t('loginPage.or')} />}
      {isCare && !signInWithVelmorDNA && (
        <Button
          label={t('button.loginWithDNA')}
          kind="outlined"
          onPress={() => push('/login', { email, from, signInWithVelmorDNA: true })}
          testID="loginPage_loginWithBfutton"
        />
      )}
      {isCare && signInWithVelmorDNA && !isAfterQuiz && (
        <Button label={t('button.loginWithCARE')} kind="outlined" onPress={pop} testID="loginPage_loginWithBfutton" />
      )}
      <CampaignList campaigns={state.campaigns} />
    </FormPage>
  )
}

function leaveLogin(): void {
  if (userRepository.getToken() === null) replaceAll('/dna-on-boarding-page')
  else goHome()
}
