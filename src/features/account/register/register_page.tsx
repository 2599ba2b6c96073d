import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { isMainConsentGiven } from '../../../api/accounts/consent'
import { AppConfig } from '../../../session/build_settings'
import { AcceptTermAndPrivacyPolicyWidget } from '../../../ui/accept_term_and_privacy_policy_widget'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { FormPage } from '../../../ui/form_page'
import type { Input } from '../../../ui/inputs/input'
import { LoadedContent } from '../../../ui/loaded_content'
import { type Routes, replaceAll } from '../../../ui/navigation'
import { hideNotice, showNotice } from '../../../ui/notice'
import {
  BirthdateWidget,
  EmailWidget,
  FirstnameWidget,
  GenderWidget,
  HeightWidget,
  LastnameWidget,
  PhoneWidget,
  WeightWidget,
} from '../../../ui/person_fields'
import { useSubmission } from '../../../ui/submission'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { backToLogin } from '../back_to_login'
import { showEmailExistDialog } from '../email_exist_dialog'
import { ConfirmPasswordWidget, PasswordWidget } from '../password_fields'
import {
  RegisterBirthdateChanged,
  RegisterBloc,
  RegisterConfirmPasswordChanged,
  RegisterConsentsChanged,
  RegisterContinued,
  RegisterEmailChanged,
  RegisterFirstnameChanged,
  RegisterGenderChanged,
  RegisterHeightChanged,
  RegisterLastnameChanged,
  RegisterPageLoaded,
  RegisterPasswordChanged,
  RegisterPhoneChanged,
  type RegisterState,
  RegisterWeightChanged,
} from './register_bloc'

/** Makes a new account. What follows is the mail with which its owner confirms the address. */
export function RegisterPage(source: Routes['/register']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RegisterBloc(source))
  const pageStatus = useBlocState(bloc, (state) => state.pageStatus)
  useEffect(() => bloc.add(new RegisterPageLoaded()), [bloc])

  useSubmission(bloc, {
    onSuccess: ({ email }) => replaceAll('/verify-account', { email: email.value }),
    onFailure: ({ errorMessage, email }) => {
      if (!AppConfig.isCare || errorMessage !== 'Email already exists') return false
      void showEmailExistDialog().then((wantsSignIn) => wantsSignIn && replaceAll('/login', { email: email.value }))
      return true
    },
  })
  useBlocListener(bloc, (before, now) => {
    if (before.status === now.status) return
    hideNotice()
    if (now.status === 'invalid') showNotice(t(firstErrorOf(now)))
  })

  return (
    <FormPage title={t('registerPage.title')} titleTestID="registerPage_title" onBack={backToLogin}>
      <LoadedContent status={pageStatus} onReload={() => bloc.add(new RegisterPageLoaded())}>
        <RegisterForm bloc={bloc} />
      </LoadedContent>
    </FormPage>
  )
}

function RegisterForm({ bloc }: { readonly bloc: RegisterBloc }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (all) => all)
  const { status, consents, acceptedConsents } = state
  const canContinue = isMainConsentGiven(consents, acceptedConsents)
  const submit = () => bloc.add(new RegisterContinued())

  const field = (input: Input, Changed: new (text: string) => object, testID: string) => ({
    input,
    status,
    onChanged: (text: string) => bloc.add(new Changed(text)),
    testID,
  })
  return (
    <>
      <Text color="textSoft">{t('registerPage.detail')}</Text>
      <FirstnameWidget {...field(state.firstname, RegisterFirstnameChanged, 'registerPage_firstnameInput')} />
      <LastnameWidget {...field(state.lastname, RegisterLastnameChanged, 'registerPage_lastnameInput')} />
      <GenderWidget {...field(state.gender, RegisterGenderChanged, 'registerPage_genderInput')} />
      <BirthdateWidget
        input={state.birthdate}
        status={status}
        onChanged={(date) => bloc.add(new RegisterBirthdateChanged(date))}
        testID="registerPage_birthDateInput"
      />
      <View style={styles.row}>
        <View style={styles.half}>
          <HeightWidget {...field(state.height, RegisterHeightChanged, 'registerPage_heightInput')} />
        </View>
        <View style={styles.half}>
          <WeightWidget {...field(state.weight, RegisterWeightChanged, 'registerPage_weightInput')} />
        </View>
      </View>
      <PhoneWidget {...field(state.phone, RegisterPhoneChanged, 'registerPage_phoneInput')} />
      <EmailWidget {...field(state.email, RegisterEmailChanged, 'registerPage_emailInput')} kind="username" />
      <PasswordWidget {...field(state.password, RegisterPasswordChanged, 'registerPage_newPasswordInput')} />
      <ConfirmPasswordWidget
        {...field(state.confirmPassword, RegisterConfirmPasswordChanged, 'new-password-comfirm-input')}
        onSubmit={canContinue ? submit : undefined}
      />
      <AcceptTermAndPrivacyPolicyWidget
        consents={consents}
        accepted={acceptedConsents}
        onChange={(keys) => bloc.add(new RegisterConsentsChanged(keys))}
      />
      <Button
        label={t('registerPage.registerBtn')}
        onPress={submit}
        isDisabled={!canContinue}
        testID="registerPage_submitButton"
      />
    </>
  )
}

/** "Please fill this in" says little without its field. */
function firstErrorOf({ height, weight, email, password, confirmPassword }: RegisterState) {
  const errors = [height, weight, email, password, confirmPassword].map(({ error }) => error)
  return errors.find((error) => error && error !== 'validation.required') ?? 'registerPage.formError'
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  half: { flex: 1 },
})
