import type { TextInput } from 'react-native'

/** Keeps the caret in place when the app changes the text. Call this function before the change. */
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
