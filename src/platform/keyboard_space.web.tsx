import { View } from 'react-native'
import type { KeyboardSpaceProps } from './keyboard_space'

/** Browsers make room for the keyboard by themselves. */
export const KeyboardSpace = ({ emptyBottom, ...view }: KeyboardSpaceProps) => <View {...view} />

/** They also close it by themselves, and the field gets the focus back afterwards. */
export const putKeyboardAway = (): void => {}
