import { Keyboard, KeyboardAvoidingView, Platform, type ViewProps } from 'react-native'

/** Ends where the keyboard begins, so that what it holds is never below it. */
export function KeyboardSpace(props: ViewProps) {
  return <KeyboardAvoidingView behavior={Platform.OS === 'ios' ? 'padding' : 'height'} {...props} />
}

export const putKeyboardAway = (): void => Keyboard.dismiss()
