import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { userRepository } from '../../../session/user_repository'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showAppAlertDialog, showErrorAlert } from '../../../ui/dialogs/alerts'
import { FormPage, useFieldsOfForm } from '../../../ui/forms/form_page'
import { EmailWidget } from '../../../ui/forms/person_fields'
import { SegmentedControl } from '../../../ui/forms/segmented_control'
import { useSubmission } from '../../../ui/forms/submission'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { CarePackageRedeemStatus } from '../../../ui/packages/care_package_redeem_status'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { backToLogin } from '../back_to_login'
import { showEmailExistDialog } from '../email_exist_dialog'
import { PasswordField } from '../password_fields'
import { RegisterPageLoaded } from '../sign_up_bloc'
import { AccountFields, BirthdateField, NameFields } from '../sign_up_fields'
import type { VoucherFormState } from './sign_in_with_voucher'
import {
  RegisterEmailLoginChanged,
  RegisterLoginPressed,
  RegisterPasswordLoginChanged,
  VoucherLoginBloc,
} from './voucher_login_bloc'
import { RegisterBloc } from './voucher_sign_up_bloc'

/** Lets customers with a Care voucher sign up or sign in, and then opens the checkout. */
export function RegisterPageV2({ packageDetail, activationCode }: Routes['/register-v2']) {
  const { t } = useTranslation()
  const { packageName, cycleNo } = packageDetail
  const register = useBloc(() => new RegisterBloc(packageName))
  const login = useBloc(() => new VoucherLoginBloc(packageName))
  const pageStatus = useBlocState(register, (state) => state.pageStatus)
  const errorMessage = useBlocState(register, (state) => state.errorMessage)
  const [tab, setTab] = useState<'register' | 'login'>('register')

  const showMissingPackageAlert = () => showErrorAlert(t('registerPageV2.requiredPackageData'))
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only once
  useEffect(() => {
    if (packageName && cycleNo) register.add(new RegisterPageLoaded())
    else void showMissingPackageAlert().then(backToLogin)
  }, [])

  const openCheckout = ({ packageData }: VoucherFormState) => {
    if (!packageData || !cycleNo) return void showMissingPackageAlert()
    const selectedProfileId = userRepository.profileId
    replaceAll('/care-subscription', {
      selectedPackage: packageData,
      selectedCycle: cycleNo,
      activationCode,
      selectedProfileId,
    })
  }
  // Show the login on this page, because the normal login page would lose the voucher.
  const showLoginTab = () => {
    login.add(new RegisterEmailLoginChanged({ text: register.state.email.value }))
    setTab('login')
  }
  useSubmission(login, { onSuccess: openCheckout })
  useSubmission(register, {
    onSuccess: async (state) => {
      if (!state.needsSignIn) return openCheckout(state)
      await showAppAlertDialog({ content: t('registerPageV2.accountReady'), buttons: [{ label: t('button.login') }] })
      showLoginTab()
    },
    onFailure: ({ isEmailTaken }) => {
      if (!isEmailTaken) return false
      void showEmailExistDialog().then((wantsSignIn) => wantsSignIn && showLoginTab())
      return true
    },
  })

  return (
    <FormPage
      title={t(tab === 'register' ? 'registerPage.title' : 'loginPage.title')}
      titleTestID="registerPage_title"
      onBack={backToLogin}
    >
      <LoadedContent
        status={pageStatus}
        errorMessage={errorMessage}
        onReload={() => register.add(new RegisterPageLoaded())}
      >
        {() => (
          <>
            {packageName && cycleNo ? (
              <CarePackageRedeemStatus
                carePackage={packageName}
                cycle={cycleNo}
                showCycle
                isWhiteCard
                packageDetail={packageDetail}
              />
            ) : null}
            <SegmentedControl
              label={t('registerPage.title')}
              segments={[
                { value: 'register', label: t('registerPage.title') },
                { value: 'login', label: t('loginPage.title') },
              ]}
              chosen={tab}
              onChosen={setTab}
            />
            {tab === 'register' ? <RegisterForm bloc={register} /> : <LoginForm bloc={login} />}
          </>
        )}
      </LoadedContent>
    </FormPage>
  )
}

function RegisterForm({ bloc }: { readonly bloc: RegisterBloc }) {
  const { t } = useTranslation()
  return (
    <>
      <NameFields bloc={bloc} />
      <BirthdateField bloc={bloc} />
      <AccountFields bloc={bloc} button={t('registerPageV2.continueButton')} />
    </>
  )
}

function LoginForm({ bloc }: { readonly bloc: VoucherLoginBloc }) {
  const { t } = useTranslation()
  const { status, emailLogin, passwordLogin } = useBlocState(bloc, (state) => state)
  const fields = useFieldsOfForm()
  const submit = () => fields.submit(() => bloc.add(new RegisterLoginPressed()))
  return (
    <>
      <EmailWidget
        input={emailLogin}
        status={status}
        onChanged={(text) => bloc.add(new RegisterEmailLoginChanged({ text }))}
        kind="username"
        testID="registerPage_emailInput"
      />
      <PasswordField
        label={t('label.password')}
        hint={t('hintText.enterPassword')}
        input={passwordLogin}
        status={status}
        onChanged={(text) => bloc.add(new RegisterPasswordLoginChanged({ text }))}
        autoFocus={emailLogin.value !== ''}
        onSubmit={submit}
        testID="registerPage_newPasswordInput"
      />
      <Button
        label={t('registerPageV2.continueButton')}
        missing={(emailLogin.isPure || passwordLogin.isPure) && 'fields'}
        onPress={submit}
        testID="registerPage_submitButton"
      />
    </>
  )
}
