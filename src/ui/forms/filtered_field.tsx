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

/** A text field that removes unsupported characters. A note below the field tells the user about them. */
export function FilteredField({ input, filter, onChanged, ...field }: FilteredFieldProps) {
  const { t } = useTranslation()
  const [note, setNote] = useState<Note & { readonly text: string }>()
  return (
    <TextField
      {...field}
      value={input.value ?? ''}
      // The note is about the text that the user has typed. Hide the note if the form replaces or clears this text.
      note={note?.text === input.value ? t(note.key, note) : undefined}
      onChange={onChanged}
      filter={(typed, before) => {
        const { text, note } = filter(typed)
        // If the filter removes the whole text, for example a pasted text in Chinese, keep the previous value.
        const newText = text.trim() || !typed.trim() ? text : before
        setNote(note && { ...note, text: newText })
        return newText
      }}
    />
  )
}
