import type { TextInput } from 'react-native'

/** Only browsers move the caret when the app corrects a text during typing. See `caret.web.ts`. */
export const keepCaret = (_input: TextInput | null): void => {}
