import { View } from 'react-native'
import type { KeyboardSpaceProps } from './keyboard_space'

/** Browsers already keep the focused field visible above the keyboard. */
export const KeyboardSpace = ({ emptyBottom, ...view }: KeyboardSpaceProps) => <View {...view} />

/** Does nothing: a dialog takes the focus, which closes the keyboard. `Layer` returns the focus to the field later. */
export const dismissKeyboard = (): void => {}
