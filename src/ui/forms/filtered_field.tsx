import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Filter, Note } from '../address/filters'
import type { Input } from '../inputs/input'
import { TextField, type TextFieldProps } from './text_field'

interface FilteredFieldProps extends Omit<TextFieldProps, 'value' | 'note' | 'onChange' | 'filter'> {
  readonly input: Input<string | null>
  readonly filter: Filter
  readonly onChanged: (text: string) => void
}

/** A text field that removes the characters that `filter` rejects, and tells the user about it in a note. */
export function FilteredField({ input, filter, onChanged, ...field }: FilteredFieldProps) {
  const { t } = useTranslation()
  const [note, setNote] = useState<Note & { readonly text: string }>()
  return (
    <TextField
      {...field}
      value={input.value ?? ''}
      // Hides the note once the form itself changes the value, for example when it clears the field.
      note={note?.text === input.value ? t(note.key, note) : undefined}
      onChange={onChanged}
      filter={(typed, before) => {
        const { text, note } = filter(typed)
        // If the filter rejects all of a pasted text, the field keeps its previous value.
        const newText = text.trim() || !typed.trim() ? text : before
        setNote(note && { ...note, text: newText })
        return newText
      }}
    />
  )
}
