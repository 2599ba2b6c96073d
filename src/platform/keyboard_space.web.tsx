import { View } from 'react-native'
import type { KeyboardSpaceProps } from './keyboard_space'

/** Adds no padding, because browsers keep the focused field visible above the keyboard. */
export const KeyboardSpace = ({ emptyBottom, ...view }: KeyboardSpaceProps) => <View {...view} />

/**
 * Does nothing. In a browser, the keyboard closes anyway when a dialog opens, because the dialog gets the focus. After
 * the dialog, `Layer` gives the focus back to the text field.
 */
export const dismissKeyboard = (): void => {}
