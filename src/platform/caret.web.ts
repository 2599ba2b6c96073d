import type { TextInput } from 'react-native'

/**
 * Call this function before the app corrects the text of a field while the user types. After the correction, the
 * browser moves the caret to the end of the text. This function then moves the caret back to its previous place,
 * counted from the end of the text.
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
