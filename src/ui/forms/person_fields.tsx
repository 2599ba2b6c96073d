import { useTranslation } from 'react-i18next'
import { emailAddress, phoneNumber } from '../address/filters'
import { errorToShow, type FormStatus, type Input } from '../inputs/input'
import { FilteredField } from './filtered_field'
import { TextField, type TextFieldProps } from './text_field'

interface PersonFieldProps {
  readonly input: Input<string | null>
  readonly status: FormStatus
  readonly onChanged: (text: string) => void
  readonly testID?: string
}

export function FirstnameWidget(field: PersonFieldProps) {
  const { t } = useTranslation()
  return (
    <PersonField
      {...field}
      label={t('label.firstname')}
      hint={t('hintText.firstname')}
      kind="givenName"
      filter={nameText}
    />
  )
}

export function LastnameWidget(field: PersonFieldProps) {
  const { t } = useTranslation()
  return (
    <PersonField
      {...field}
      label={t('label.lastname')}
      hint={t('hintText.lastname')}
      kind="familyName"
      filter={nameText}
    />
  )
}

export function HeightWidget(field: PersonFieldProps) {
  const { t } = useTranslation()
  return (
    <PersonField {...field} label={t('label.height')} hint={t('hintText.height')} kind="decimal" filter={decimalText} />
  )
}

export function WeightWidget(field: PersonFieldProps) {
  const { t } = useTranslation()
  return (
    <PersonField {...field} label={t('label.weight')} hint={t('hintText.weight')} kind="decimal" filter={decimalText} />
  )
}

export function PhoneWidget({ status, ...field }: PersonFieldProps & Pick<TextFieldProps, 'onSubmit'>) {
  const { t } = useTranslation()
  return (
    <FilteredField
      {...field}
      label={t('label.phone')}
      hint={t('hintText.phone')}
      error={errorToShow(field.input, status)}
      kind="phone"
      filter={phoneNumber}
    />
  )
}

export function EmailWidget({
  kind = 'email',
  label,
  ...field
}: PersonFieldProps & Partial<Pick<TextFieldProps, 'kind' | 'label' | 'onSubmit' | 'isDisabled' | 'icon'>>) {
  const { t } = useTranslation()
  return (
    <PersonField
      {...field}
      label={label ?? t('label.email')}
      hint={t('hintText.email')}
      kind={kind}
      filter={emailFilter}
    />
  )
}

type PersonTextFieldProps = PersonFieldProps & Pick<TextFieldProps, 'label' | 'hint' | 'kind' | 'filter'>

function PersonField({ input, status, onChanged, ...field }: PersonTextFieldProps) {
  return <TextField {...field} value={input.value ?? ''} error={errorToShow(input, status)} onChange={onChanged} />
}

/** Keeps a space at the end, because the user may type another word. */
const nameText = (typed: string): string => typed.trimStart().replace(/\s+/g, ' ')

/** Some keyboards have a comma instead of a decimal point. */
export function decimalText(typed: string, before: string): string {
  const text = typed.replace(',', '.')
  if (Number.isNaN(Number(text))) return before
  const [number = ''] = /^\d*\.?\d{0,2}/.exec(text.replace(/[^0-9.]/g, '')) ?? []
  return number.slice(0, 6)
}

const emailFilter = (typed: string): string => emailAddress(typed).text
