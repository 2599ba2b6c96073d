import { KeyboardAvoidingView, Platform, type ViewProps } from 'react-native'

/** Ends where the keyboard begins, so that what it holds is never below it. */
export function KeyboardSpace(props: ViewProps) {
  return <KeyboardAvoidingView behavior={Platform.OS === 'ios' ? 'padding' : 'height'} {...props} />
}
