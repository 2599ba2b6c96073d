import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { TextField, type TextFieldProps } from '../../ui/text_field'

/** Its text is hidden until the eye beside it is tapped. */
export function PasswordField(props: Omit<TextFieldProps, 'isMasked' | 'onMaskPressed'>) {
  const [isMasked, setIsMasked] = useState(true)
  return <TextField kind="password" {...props} isMasked={isMasked} onMaskPressed={() => setIsMasked(!isMasked)} />
}

/** Whose password it is. It also tells password managers where to keep the new one. */
export function AccountOfPassword({ name }: { readonly name: string }) {
  const { t } = useTranslation()
  return (
    <TextField label={t('resetPasswordPage.emailLabel')} kind="username" value={name} onChange={() => {}} isReadOnly />
  )
}

/** For the `filter` of e-mail fields. */
export const emailText = (text: string): string => text.replace(/\s/g, '').slice(0, 64)
