import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { AppConfig } from '../../../session/build_settings'
import { checkNewVersion } from '../../../state/check_new_version'
import { showErrorAlert } from '../../../ui/alerts'
import { useSecondBackPressToLeave } from '../../../ui/back_press'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { checkConnection } from '../../../ui/check_connection'
import { FormPage } from '../../../ui/form_page'
import type { Input } from '../../../ui/inputs/input'
import { pop, push, type Routes, replaceAll } from '../../../ui/navigation'
import { useSubmission } from '../../../ui/submission'
import { Text } from '../../../ui/text'
import { TextField } from '../../../ui/text_field'
import { colors, space } from '../../../ui/theme'
import { ChangeLanguageButtonWidget } from '../change_language/change_language_button'
import { emailText, PasswordField } from '../password_field'
import { TextButton } from '../text_button'
import { CampaignList } from './campaign_list'
import { LoginBloc, LoginEmailChanged, LoginPageLoaded, LoginPasswordChanged, LoginSubmitted } from './login_bloc'
import { LoginHeader } from './login_header'

export function LoginPage({ email = null, from, signInWithVelmorDNA = false, onLoginSuccess }: Routes['/login']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new LoginBloc())
  const state = useBlocState(bloc, (all) => all)

  useEffect(() => bloc.add(new LoginPageLoaded(email)), [bloc, email])
  useEffect(() => void checkConnection(), [])
  useEffect(() => {
    const lookForUpdate = () => void checkNewVersion.showDialogIfNewVersion()
    lookForUpdate()
    return onAppResumed(lookForUpdate)
  }, [])
  useSecondBackPressToLeave()
  useSubmission(bloc, {
    onSuccess: () => (onLoginSuccess ? onLoginSuccess() : replaceAll('/switch-profile', { from })),
    onFailure: ({ errorCode, errorMessage, isOffline, email }) => {
      if (errorCode === 'USER_NOT_VERIFIED') replaceAll('/verify-account', { email: email.value })
      else if (errorMessage) return false
      else void showErrorAlert(t(isOffline ? 'loginPage.noInternetConnection' : 'loginPage.loginFailed'))
      return true
    },
  })

  const errorOf = (input: Input) => (state.status === 'pure' || input.isPure ? null : input.error)
  const submit = () => bloc.add(new LoginSubmitted())
  const { isCare } = AppConfig
  const isAfterQuiz = from === '/care/quiz-have-dna-result'
  const canCreateAccount = !isCare || (from !== '/care/quiz' && !signInWithVelmorDNA)
  return (
    <FormPage bottom={<ChangeLanguageButtonWidget />}>
      <LoginHeader isCare={isCare && !signInWithVelmorDNA} />
      {isCare && isAfterQuiz && <Text centred>{t('loginPage.usingAccountFromVelmorDNA')}</Text>}
      <TextField
        label={t('loginPage.emailLabel')}
        kind="username"
        value={state.email.value}
        onChange={(text) => bloc.add(new LoginEmailChanged(text))}
        filter={emailText}
        error={errorOf(state.email)}
        testID="loginPage.emailInput"
      />
      <View>
        <PasswordField
          label={t('loginPage.passwordLabel')}
          value={state.password.value}
          onChange={(text) => bloc.add(new LoginPasswordChanged(text))}
          error={errorOf(state.password)}
          autoFocus={Boolean(email)}
          onSubmit={submit}
          testID="loginPage.passwordInput"
        />
        <TextButton
          label={t('loginPage.forgotButton')}
          onPress={() => push('/forgot-password')}
          testID="loginPage_forgotPasswordButton"
        />
      </View>
      <Button label={t('loginPage.loginButton')} onPress={submit} testID="loginPage.loginButton" />
      {canCreateAccount && (
        <Button
          label={t('loginPage.createAccountButton')}
          kind="outlined"
          onPress={() => push('/register', { signUpMethod: 'login_page' })}
          testID="loginPage.createAccountButton"
        />
      )}
      {isCare && !isAfterQuiz && <Or />}
      {isCare && !signInWithVelmorDNA && (
        <Button
          label={t('loginPage.loginWithDna')}
          kind="outlined"
          onPress={() => push('/login', { email, from, signInWithVelmorDNA: true })}
          testID="loginPage_loginWithDna"
        />
      )}
      {isCare && signInWithVelmorDNA && !isAfterQuiz && (
        <Button
          label={t('loginPage.loginWithCare')}
          kind="outlined"
          onPress={() => pop()}
          testID="loginPage_loginWithCare"
        />
      )}
      <CampaignList campaigns={state.campaigns} />
    </FormPage>
  )
}

function Or() {
  const { t } = useTranslation()
  return (
    <View style={styles.or}>
      <View style={styles.line} />
      <Text kind="subheadline" color="textSoft">
        {t('loginPage.or')}
      </Text>
      <View style={styles.line} />
    </View>
  )
}

const styles = StyleSheet.create({
  or: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.m },
  line: { width: '33%', height: 1, backgroundColor: colors.border },
})
