import { Keyboard, KeyboardAvoidingView, Platform, type ViewProps } from 'react-native'

interface KeyboardSpaceProps extends ViewProps {
  /** So much at its lower end is empty, and may lie below the keyboard. */
  readonly emptyBottom?: number
}

/** Ends where the keyboard begins, so that what it holds is never below it. */
export function KeyboardSpace({ emptyBottom = 0, ...view }: KeyboardSpaceProps) {
  const behavior = Platform.OS === 'ios' ? 'padding' : 'height'
  return <KeyboardAvoidingView behavior={behavior} keyboardVerticalOffset={-emptyBottom} {...view} />
}

export const putKeyboardAway = (): void => Keyboard.dismiss()
