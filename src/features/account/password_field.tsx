import { useState } from 'react'
import { TextField, type TextFieldProps } from '../../ui/text_field'

/** Its text is hidden until the eye beside it is tapped. */
export function PasswordField(props: Omit<TextFieldProps, 'isMasked' | 'onMaskPressed'>) {
  const [isMasked, setIsMasked] = useState(true)
  return <TextField kind="password" {...props} isMasked={isMasked} onMaskPressed={() => setIsMasked(!isMasked)} />
}

/** For the `filter` of e-mail fields. */
export const emailText = (text: string): string => text.replace(/\s/g, '').slice(0, 64)
