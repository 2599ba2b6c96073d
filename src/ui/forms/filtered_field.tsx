import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Filter, FilteredText } from '../address/filters'
import type { Input } from '../inputs/input'
import { useFieldsOfForm } from './form_page'
import { TextField, type TextFieldProps } from './text_field'

interface FilteredFieldProps extends Omit<TextFieldProps, 'value' | 'note' | 'errorText' | 'onChange' | 'filter'> {
  readonly input: Input<string | null>
  readonly filter: Filter
  readonly onChanged: (text: string) => void
}

/** A field that has lost letters stays marked until the user leaves it, comes back and edits it. */
export function FilteredField({ input, filter, onChanged, ...field }: FilteredFieldProps) {
  const { t } = useTranslation()
  const [edited, setEdited] = useState<FilteredText>()
  const { note, loss }: Partial<FilteredText> = edited?.text === input.value ? edited : {}
  const hasLeft = useRef(false)
  const fields = useFieldsOfForm()
  useEffect(() => loss && fields.addLoss(loss), [fields, loss])
  return (
    <TextField
      {...field}
      value={input.value ?? ''}
      note={note && t(note.key, note)}
      errorText={loss && t(loss.key, loss)}
      onChange={onChanged}
      onBlur={() => {
        hasLeft.current = true
      }}
      filter={(typed, before) => {
        const filtered = filter(typed)
        // If the filter removes the whole text, keep the previous text.
        const text = filtered.text.trim() || !typed.trim() ? filtered.text : before
        if (filtered.loss) hasLeft.current = false
        const previousLoss = text && !hasLeft.current ? loss : undefined
        setEdited({ ...filtered, text, loss: filtered.loss ?? previousLoss })
        return text
      }}
    />
  )
}
