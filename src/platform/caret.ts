import type { TextInput } from 'react-native'

/** For a text that is corrected while somebody types in the middle of it. Phones keep the caret by themselves. */
export const keepCaret = (_input: TextInput | null): void => {}
