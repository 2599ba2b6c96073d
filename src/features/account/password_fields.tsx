import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { TextField, type TextFieldProps } from '../../ui/forms/text_field'
import { errorToShow, type FormStatus, type Input } from '../../ui/inputs/input'
import { push } from '../../ui/navigation/navigation'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { touchTarget } from '../../ui/theme'

interface PasswordFieldProps
  extends Pick<TextFieldProps, 'label' | 'hint' | 'note' | 'kind' | 'autoFocus' | 'onSubmit' | 'testID'> {
  readonly input: Input
  readonly status: FormStatus
  readonly onChanged: (text: string) => void
}

export function PasswordField({ input, status, onChanged, kind = 'password', ...field }: PasswordFieldProps) {
  const [isMasked, setIsMasked] = useState(true)
  return (
    <TextField
      {...field}
      kind={kind}
      value={input.value}
      error={errorToShow(input, status)}
      onChange={onChanged}
      isMasked={isMasked}
      onMaskPressed={() => setIsMasked(!isMasked)}
    />
  )
}

export function CurrentPasswordField({
  account,
  ...field
}: Omit<PasswordFieldProps, 'testID'> & { readonly account: string | null }) {
  const { t } = useTranslation()
  return (
    <View>
      <PasswordField {...field} testID="loginPage.passwordInput" />
      <Tappable
        role="button"
        onPress={() => push('/forgot-password', { email: account })}
        testID="loginPage_forgotPasswordButton"
        style={styles.forgotten}
      >
        <Text kind="subheadline" color="primary">
          {t('button.forgot')}
        </Text>
      </Tappable>
    </View>
  )
}

export function PasswordWidget({ label, ...field }: Omit<PasswordFieldProps, 'label'> & { readonly label?: string }) {
  const { t } = useTranslation()
  const texts = { label: label ?? t('label.password'), hint: t('hintText.password') }
  return <PasswordField {...field} kind="newPassword" {...texts} />
}

export function ConfirmPasswordWidget(field: Omit<PasswordFieldProps, 'label'>) {
  const { t } = useTranslation()
  const texts = { label: t('label.confirmPassword'), hint: t('hintText.confirmPassword') }
  return <PasswordField {...field} kind="newPassword" {...texts} />
}

/** Read-only username. Password managers save the new password for this username. */
export function AccountOfPassword({ name }: { readonly name: string }) {
  const { t } = useTranslation()
  return (
    <TextField label={t('resetPasswordPage.emailLabel')} kind="username" value={name} onChange={() => {}} isReadOnly />
  )
}

const styles = StyleSheet.create({
  forgotten: { minHeight: touchTarget, alignSelf: 'flex-end', justifyContent: 'center' },
})
