import { View } from 'react-native'
import type { KeyboardSpaceProps } from './keyboard_space'

/** Browsers keep the focused field visible above the keyboard. */
export const KeyboardSpace = ({ emptyBottom, ...view }: KeyboardSpaceProps) => <View {...view} />

/** Does nothing, because browsers close the keyboard when a dialog opens. */
export const dismissKeyboard = (): void => {}
