import type { TextInput } from 'react-native'

/**
 * Call this function before the app corrects the text of a field while the user types. The correction makes the browser
 * move the caret to the end. This function then moves the caret back, so that it has as many characters after it as
 * before.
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
