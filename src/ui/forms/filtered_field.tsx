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

export function FilteredField({ input, filter, onChanged, ...field }: FilteredFieldProps) {
  const { t } = useTranslation()
  const [note, setNote] = useState<Note & { readonly text: string }>()
  const isNoteUpToDate = note?.text === input.value
  return (
    <TextField
      {...field}
      value={input.value ?? ''}
      note={isNoteUpToDate ? t(note.key, note) : undefined}
      onChange={onChanged}
      filter={(typed, before) => {
        const { text, note } = filter(typed)
        // If the filter removes the whole text, keep the previous text.
        const newText = text.trim() || !typed.trim() ? text : before
        setNote(note && { ...note, text: newText })
        return newText
      }}
    />
  )
}
