import { View } from 'react-native'
import type { KeyboardSpaceProps } from './keyboard_space'

/** Browsers already keep the focused field visible above the keyboard. */
export const KeyboardSpace = ({ emptyBottom, ...view }: KeyboardSpaceProps) => <View {...view} />

/**
 * Does nothing. In a browser, the keyboard closes when a dialog gets the focus. When the dialog closes, `Layer` returns
 * the focus to the text field.
 */
export const dismissKeyboard = (): void => {}
