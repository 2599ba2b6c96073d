import { useTranslation } from 'react-i18next'
import type { FormStatus, Input } from '../../ui/inputs/input'
import type { TextFieldProps } from '../../ui/text_field'
import { PasswordField } from './password_field'

interface NewPasswordProps extends Pick<TextFieldProps, 'testID' | 'onSubmit'> {
  readonly input: Input
  readonly status: FormStatus
  readonly onChanged: (text: string) => void
}

/** The password of a new account. */
export function PasswordWidget(field: NewPasswordProps) {
  const { t } = useTranslation()
  return <NewPassword {...field} label={t('label.password')} hint={t('hintText.password')} />
}

export function ConfirmPasswordWidget(field: NewPasswordProps) {
  const { t } = useTranslation()
  return <NewPassword {...field} label={t('label.confirmPassword')} hint={t('hintText.confirmPassword')} />
}

function NewPassword({
  input,
  status,
  onChanged,
  ...field
}: NewPasswordProps & Pick<TextFieldProps, 'label' | 'hint'>) {
  const error = status === 'pure' ? null : input.error
  return <PasswordField {...field} kind="newPassword" value={input.value} error={error} onChange={onChanged} />
}
