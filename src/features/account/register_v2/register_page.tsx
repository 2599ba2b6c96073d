import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isMainConsentGiven } from '../../../api/accounts/consent'
import { userRepository } from '../../../session/user_repository'
import { AcceptTermAndPrivacyPolicyWidget } from '../../../ui/accept_term_and_privacy_policy_widget'
import { showErrorAlert } from '../../../ui/alerts'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CarePackageRedeemStatus } from '../../../ui/care_package_redeem_status'
import { FormPage } from '../../../ui/form_page'
import type { Input } from '../../../ui/inputs/input'
import { LoadedContent } from '../../../ui/loaded_content'
import { type Routes, replaceAll } from '../../../ui/navigation'
import { BirthdateWidget, EmailWidget, FirstnameWidget, LastnameWidget } from '../../../ui/person_fields'
import { SegmentedControl } from '../../../ui/segmented_control'
import { useSubmission } from '../../../ui/submission'
import { backToLogin } from '../back_to_login'
import { showEmailExistDialog } from '../email_exist_dialog'
import { ConfirmPasswordWidget, PasswordField, PasswordWidget } from '../password_fields'
import {
  RegisterBirthdateChanged,
  RegisterBloc,
  RegisterConfirmPasswordChanged,
  RegisterConsentsChanged,
  RegisterContinued,
  RegisterEmailChanged,
  RegisterFirstnameChanged,
  RegisterLastnameChanged,
  RegisterPageLoaded,
  RegisterPasswordChanged,
} from './register_bloc'
import {
  RegisterEmailLoginChanged,
  RegisterLoginBloc,
  RegisterLoginPressed,
  RegisterPasswordLoginChanged,
} from './register_login_bloc'
import type { Entrance } from './voucher_entrance'

/** Whoever holds a voucher for Care makes an account here, or signs in, and goes on to the checkout. */
export function RegisterPageV2({ packageDetail, activationCode }: Routes['/register-v2']) {
  const { t } = useTranslation()
  const { packageName, cycleNo } = packageDetail
  const register = useBloc(() => new RegisterBloc(packageName))
  const login = useBloc(() => new RegisterLoginBloc(packageName))
  const pageStatus = useBlocState(register, (state) => state.pageStatus)
  const [tab, setTab] = useState<'register' | 'login'>('register')

  const tellOfMissingPackage = () => showErrorAlert(t('registerPageV2.requiredPackageData'))
  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(() => {
    if (packageName && cycleNo) register.add(new RegisterPageLoaded())
    else void tellOfMissingPackage().then(backToLogin)
  }, [])

  const goOn = ({ packageData }: Entrance) => {
    if (!packageData || !cycleNo) return void tellOfMissingPackage()
    const selectedProfileId = userRepository.profileId
    replaceAll('/care-subscription', {
      selectedPackage: packageData,
      selectedCycle: cycleNo,
      activationCode,
      selectedProfileId,
    })
  }
  useSubmission(login, { onSuccess: goOn })
  useSubmission(register, {
    onSuccess: goOn,
    onFailure: ({ errorMessage, email }) => {
      if (errorMessage !== 'Email already exists') return false
      // The other tab leads on with the voucher, which the login page knows nothing of.
      void showEmailExistDialog().then((wantsSignIn) => {
        if (!wantsSignIn) return
        login.add(new RegisterEmailLoginChanged(email.value))
        setTab('login')
      })
      return true
    },
  })

  return (
    <FormPage
      title={t(tab === 'register' ? 'registerPage.title' : 'loginPage.loginButton')}
      titleTestID="registerPage_title"
      onBack={backToLogin}
    >
      <LoadedContent status={pageStatus} onReload={() => register.add(new RegisterPageLoaded())}>
        {packageName && cycleNo && (
          <CarePackageRedeemStatus
            carePackage={packageName}
            cycle={cycleNo}
            showCycle
            isWhiteCard
            packageDetail={packageDetail}
          />
        )}
        <SegmentedControl
          label={t('registerPage.title')}
          segments={[
            { value: 'register', label: t('registerPageV2.register') },
            { value: 'login', label: t('registerPageV2.login') },
          ]}
          chosen={tab}
          onChosen={setTab}
        />
        {tab === 'register' ? <RegisterForm bloc={register} /> : <LoginForm bloc={login} />}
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
      <FirstnameWidget {...field(state.firstname, RegisterFirstnameChanged, 'registerPage_firstnameInput')} />
      <LastnameWidget {...field(state.lastname, RegisterLastnameChanged, 'registerPage_lastnameInput')} />
      <BirthdateWidget
        input={state.birthdate}
        status={status}
        onChanged={(date) => bloc.add(new RegisterBirthdateChanged(date))}
        testID="registerPage_birthDateInput"
      />
      <EmailWidget {...field(state.email, RegisterEmailChanged, 'registerPage_emailInput')} kind="username" />
      <PasswordWidget {...field(state.password, RegisterPasswordChanged, 'registerPage_newPasswordInput')} />
      <ConfirmPasswordWidget
        {...field(state.confirmPassword, RegisterConfirmPasswordChanged, 'new-password-comfirm-input')}
        onSubmit={submit}
      />
      <AcceptTermAndPrivacyPolicyWidget
        consents={consents}
        accepted={acceptedConsents}
        onChange={(keys) => bloc.add(new RegisterConsentsChanged(keys))}
      />
      <Button
        label={t('registerPageV2.continueButton')}
        onPress={submit}
        isDisabled={!canContinue}
        testID="registerPage_submitButton"
      />
    </>
  )
}

function LoginForm({ bloc }: { readonly bloc: RegisterLoginBloc }) {
  const { t } = useTranslation()
  const { status, emailLogin, passwordLogin } = useBlocState(bloc, (all) => all)
  const submit = () => bloc.add(new RegisterLoginPressed())
  return (
    <>
      <EmailWidget
        input={emailLogin}
        status={status}
        onChanged={(text) => bloc.add(new RegisterEmailLoginChanged(text))}
        kind="username"
        testID="registerPage_emailInput"
      />
      <PasswordField
        label={t('label.password')}
        input={passwordLogin}
        status={status}
        onChanged={(text) => bloc.add(new RegisterPasswordLoginChanged(text))}
        autoFocus={emailLogin.value !== ''}
        onSubmit={submit}
        testID="registerPage_newPasswordInput"
      />
      <Button
        label={t('registerPageV2.continueButton')}
        onPress={submit}
        isDisabled={emailLogin.isPure || passwordLogin.isPure}
        testID="registerPage_submitButton"
      />
    </>
  )
}
