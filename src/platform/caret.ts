import type { TextInput } from 'react-native'

/** Only needed in browsers. See `caret.web.ts`. */
export const keepCaret = (_input: TextInput | null): void => {}
