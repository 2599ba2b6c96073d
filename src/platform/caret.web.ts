import type { TextInput } from 'react-native'

/**
 * Call this before the app corrects the text of a field during typing. The browser then moves the caret to the end.
 * This function moves it back, so that the same number of characters follows it as before.
 */
export function keepCaret(input: TextInput | null): void {
  const field = input as unknown as HTMLInputElement | null
  // Email fields don't support `selectionEnd`.
  if (typeof field?.selectionEnd !== 'number') return
  const charactersAfter = field.value.length - field.selectionEnd
  queueMicrotask(() => {
    const position = field.value.length - charactersAfter
    field.setSelectionRange(position, position)
  })
}
