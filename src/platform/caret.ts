import type { TextInput } from 'react-native'

/** Does nothing. Only browsers move the caret when the app corrects a text while the user types. See `caret.web.ts`. */
export const keepCaret = (_input: TextInput | null): void => {}
