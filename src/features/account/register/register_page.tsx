import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { AppConfig } from '../../../session/build_settings'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { showErrorAlert } from '../../../ui/dialogs/alerts'
import { showNotice, useNoticesAtBottom } from '../../../ui/dialogs/notice'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { GenderWidget } from '../../../ui/forms/person_choices'
import { HeightWidget, PhoneWidget, WeightWidget } from '../../../ui/forms/person_fields'
import { SideBySide } from '../../../ui/forms/side_by_side'
import { useSubmission } from '../../../ui/forms/submission'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Text } from '../../../ui/text'
import { backToLogin } from '../back_to_login'
import { showEmailExistDialog } from '../email_exist_dialog'
import { RegisterPageLoaded } from '../sign_up_bloc'
import { AccountFields, BirthdateField, fieldsOf, NameFields } from '../sign_up_fields'
import {
  RegisterBloc,
  RegisterGenderChanged,
  RegisterHeightChanged,
  RegisterPhoneChanged,
  type RegisterState,
  RegisterWeightChanged,
} from './register_bloc'

export function RegisterPage(source: Routes['/register']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new RegisterBloc(source))
  const pageStatus = useBlocState(bloc, (state) => state.pageStatus)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  useEffect(() => bloc.add(new RegisterPageLoaded()), [bloc])

  useSubmission(bloc, {
    onSuccess: ({ email }) => replaceAll('/verify-account', { email: email.value }),
    onFailure: ({ isEmailTaken, email }) => {
      if (!isEmailTaken) return false
      if (AppConfig.isDNA) return showErrorAlert(t('registerPage.emailExistingDialog.message'))
      void showEmailExistDialog().then((wantsSignIn) => wantsSignIn && replaceAll('/login', { email: email.value }))
      return true
    },
  })
  useNoticesAtBottom()
  const fields = useFields()
  useBlocListener(bloc, (before, now) => {
    if (before.status === now.status || now.status !== 'invalid') return
    showNotice(t(firstErrorOf(now)))
    fields.scrollToFirstError()
  })

  return (
    <FormPage fields={fields} title={t('registerPage.title')} titleTestID="registerPage_title" onBack={backToLogin}>
      <LoadedContent
        status={pageStatus}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new RegisterPageLoaded())}
      >
        {() => <RegisterForm bloc={bloc} />}
      </LoadedContent>
    </FormPage>
  )
}

function RegisterForm({ bloc }: { readonly bloc: RegisterBloc }) {
  const { t } = useTranslation()
  const { gender, height, weight, phone, status } = useBlocState(bloc, (state) => state)
  const field = fieldsOf(bloc, status)
  return (
    <>
      <Text color="textSoft">{t('registerPage.detail')}</Text>
      <NameFields bloc={bloc} />
      <GenderWidget
        {...field(gender, RegisterGenderChanged, 'registerPage_genderInput')}
        testIDOfOption={(value) => `option_${value}`}
      />
      <BirthdateField bloc={bloc} />
      <SideBySide>
        <HeightWidget {...field(height, RegisterHeightChanged, 'registerPage_heightInput')} />
        <WeightWidget {...field(weight, RegisterWeightChanged, 'registerPage_weightInput')} />
      </SideBySide>
      <PhoneWidget {...field(phone, RegisterPhoneChanged, 'registerPage_phoneInput')} />
      <AccountFields bloc={bloc} button={t('registerPage.registerBtn')} />
    </>
  )
}

/** Skips `validation.required`, because its text does not name the field. */
function firstErrorOf({ height, weight, email, password, confirmPassword }: RegisterState) {
  const errors = [height, weight, email, password, confirmPassword].map(({ error }) => error)
  return errors.find((error) => error && error !== 'validation.required') ?? 'registerPage.formError'
}
