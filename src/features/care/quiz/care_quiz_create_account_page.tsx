import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isMainConsentGiven } from '../../../api/accounts/consent'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { AcceptTermAndPrivacyPolicyWidget } from '../../../ui/forms/accept_term_and_privacy_policy_widget'
import { FormContent, useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { TextField } from '../../../ui/forms/text_field'
import { ConfirmPassword, Password } from '../../../ui/inputs/inputs'
import { replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Text } from '../../../ui/text'
import { ConfirmPasswordWidget, PasswordWidget } from '../../account'
import { type CareQuizBloc, CareQuizCreateAccountPageLoaded, CareQuizCreateAccountSubmitted } from './care_quiz_bloc'
import { offerSignIn } from './offer_sign_in'

export function CareQuizCreateAccountPage({ bloc }: { readonly bloc: CareQuizBloc }) {
  const { t } = useTranslation()
  const status = useBlocState(bloc, ({ consents, consentsStatus }) =>
    consents.length > 0 ? 'success' : consentsStatus,
  )
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const load = () => bloc.add(new CareQuizCreateAccountPageLoaded())
  useEffect(() => bloc.add(new CareQuizCreateAccountPageLoaded()), [bloc])
  useSubmission(bloc, {
    statusOf: ({ createAccountStatus }) => createAccountStatus,
    onSuccess: () => replaceAll('/care-select-package', { from: '/care/quiz' }),
    onFailure: ({ errorMessage, isEmailTaken, info }) => {
      if (isEmailTaken) offerSignIn(info.email)
      else showNotice(failureMessage(errorMessage, t('careQuizPage.createAccountPage.failed')))
    },
  })
  return (
    <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
      {() => <AccountForm bloc={bloc} />}
    </LoadedContent>
  )
}

function AccountForm({ bloc }: { readonly bloc: CareQuizBloc }) {
  const { t } = useTranslation()
  const { info, consents } = useBlocState(bloc, (state) => state)
  const [password, setPassword] = useState('')
  const [repeated, setRepeated] = useState('')
  const [acceptedConsents, setAcceptedConsents] = useState<readonly string[]>([])
  const [status, setStatus] = useState<'pure' | 'invalid'>('pure')

  const fields = useFields()

  const first = Password.dirty(password)
  const second = Password.dirty(repeated).error ? Password.dirty(repeated) : ConfirmPassword.dirty(repeated, password)
  const isAccepted = isMainConsentGiven(consents, acceptedConsents)
  function submit() {
    if (first.error || second.error || !isAccepted) {
      setStatus('invalid')
      fields.scrollToFirstError()
    } else bloc.add(new CareQuizCreateAccountSubmitted({ password, acceptedConsents }))
  }
  const gender = info.gender === 'male' || info.gender === 'female' ? info.gender : 'none'
  const knownFields = [
    { label: t('label.firstname'), value: info.name },
    { label: t('label.birthdate'), value: info.birthDate },
    { label: t('label.gender'), value: t(`option.${gender}`) },
  ]
  return (
    <FormContent fields={fields}>
      <Text kind="title_3" isHeader centered>
        {`${t('careQuizPage.createAccountPage.pleaseCreate')}\n`}
        <Text kind="title_3" color="primary">
          {info.email ?? ''}
        </Text>
      </Text>
      <Text kind="callout" color="textSoft" centered>
        {t('careQuizPage.createAccountPage.yourProfileWillBeSaved')}
      </Text>
      {knownFields.map(({ label, value = '' }) => (
        <TextField key={label} label={label} value={value} onChange={() => {}} isReadOnly />
      ))}
      <PasswordWidget
        label={t('loginPage.passwordLabel')}
        input={first}
        status={status}
        onChanged={setPassword}
        autoFocus
        testID="careQuizPage_passwordInput"
      />
      <ConfirmPasswordWidget
        input={second}
        status={status}
        onChanged={setRepeated}
        onSubmit={submit}
        testID="careQuizPage_confirmPasswordInput"
      />
      <AcceptTermAndPrivacyPolicyWidget
        consents={consents}
        accepted={acceptedConsents}
        onChange={setAcceptedConsents}
        status={status}
      />
      <Button
        label={t('careQuizPage.createAccountPage.nextButton')}
        missing={!isAccepted && 'consent'}
        onPress={submit}
        testID="careQuizPage_nextButton"
      />
    </FormContent>
  )
}
