import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState, useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { AccountOfPassword, CurrentPasswordField } from '../password_fields'
import { CurrentPasswordBloc, CurrentPasswordChanged, CurrentPasswordSubmitted } from './current_password_bloc'
import { showNotChangedSheet } from './outcome_sheets'

export function CurrentPasswordPage() {
  const { t } = useTranslation()
  const username = useSession((user) => user.username)
  const bloc = useBloc(() => new CurrentPasswordBloc())
  const { status, currentPassword } = useBlocState(bloc, (state) => state)
  useSubmission(bloc, {
    onSuccess: (state) => void push('/change-password', { currentPassword: state.currentPassword.value }),
    onFailure: ({ isIncorrect, errorMessage }) =>
      isIncorrect ? showIncorrectPasswordSheet() : showNotChangedSheet(errorMessage),
  })

  const submit = () => bloc.add(new CurrentPasswordSubmitted())
  return (
    <FormPage title={t('settingChangePassword.changePassword')}>
      <Text>{t('settingChangePassword.pleaseEnterYourCurrentPassword')}</Text>
      <AccountOfPassword name={username ?? ''} />
      <CurrentPasswordField
        account={username}
        label={t('settingChangePassword.yourCurrentPassword')}
        input={currentPassword}
        status={status}
        onChanged={(text) => bloc.add(new CurrentPasswordChanged({ password: text }))}
        autoFocus
        onSubmit={submit}
      />
      <Button label={t('settingChangePassword.confirm')} onPress={submit} testID="loginPage.loginButton" />
    </FormPage>
  )
}

function showIncorrectPasswordSheet(): Promise<void> {
  return showSheet<void>((close) => <IncorrectPassword onClose={close} />)
}

function IncorrectPassword({ onClose }: { readonly onClose: () => void }) {
  const { t } = useTranslation()
  const email = useSession((user) => user.username)
  return (
    <DialogContent
      title={t('settingChangePassword.incorrectPassword')}
      buttons={[
        { label: t('settingChangePassword.IForgotPassword'), onPress: () => push('/forgot-password', { email }) },
        { label: t('settingChangePassword.continue'), onPress: onClose },
      ]}
    >
      <Text kind="headline" color="accent" centered>
        {t('settingChangePassword.tryAgainWithYourCorrectPassword')}
      </Text>
      <Text centered>{t('settingChangePassword.pleaseMakeSureToProvideYourCurrentPassword')}</Text>
    </DialogContent>
  )
}
