import type { TextInput } from 'react-native'

/**
 * Keeps the caret at its place while the app corrects the text of a field. Call this function before the correction.
 * Otherwise, the browser moves the caret to the end of the corrected text.
 */
export function keepCaret(input: TextInput | null): void {
  const field = input as unknown as HTMLInputElement | null
  // For email fields, `selectionEnd` is null.
  if (typeof field?.selectionEnd !== 'number') return
  const charactersAfter = field.value.length - field.selectionEnd
  queueMicrotask(() => {
    const position = field.value.length - charactersAfter
    field.setSelectionRange(position, position)
  })
}
