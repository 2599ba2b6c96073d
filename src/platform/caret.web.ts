import type { TextInput } from 'react-native'

/** Browsers move the caret to the end of a corrected text; it belongs before the letters that it stood before. */
export function keepCaret(input: TextInput | null): void {
  const field = input as unknown as HTMLInputElement | null
  // Fields for e-mail addresses don't tell where it is.
  if (typeof field?.selectionEnd !== 'number') return
  const following = field.value.length - field.selectionEnd
  queueMicrotask(() => {
    const place = field.value.length - following
    field.setSelectionRange(place, place)
  })
}
