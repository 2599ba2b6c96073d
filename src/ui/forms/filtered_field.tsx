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

/** Says so when it leaves out something that was typed. */
export function FilteredField({ input, filter, onChanged, ...field }: FilteredFieldProps) {
  const { t } = useTranslation()
  const [note, setNote] = useState<Note & { readonly on: string }>()
  return (
    <TextField
      {...field}
      value={input.value ?? ''}
      // A form can empty the field, and then there is nothing to say.
      note={note?.on === input.value ? t(note.key, note) : undefined}
      onChange={onChanged}
      filter={(typed, before) => {
        const { text, note } = filter(typed)
        // A paste of which nothing is left replaces nothing.
        const kept = text.trim() || !typed.trim() ? text : before
        setNote(note && { ...note, on: kept })
        return kept
      }}
    />
  )
}
