import { useTranslation } from 'react-i18next'
import type { ServerDate } from '../../core/server_date'
import { digits, emailAddress } from '../address/filters'
import { DialogContent } from '../dialogs/alerts'
import { showBirthdatePickerDialog } from '../dialogs/birthdate_picker'
import { showSheet } from '../dialogs/dialog_stack'
import { errorToShow, type FormStatus, type Input } from '../inputs/input'
import { ChoiceList, ChoiceRow } from '../row'
import { ChoiceField, TextField, type TextFieldProps } from './text_field'

/*
 * What forms ask about a person: to make an account, to register a kit, to keep a profile. Each field shows what is
 * wrong once its form was checked.
 */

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

/** Its value is "male" or "female". */
export function GenderWidget({ input, status, onChanged, testID }: PersonFieldProps) {
  const { t } = useTranslation()
  const textOf = (value: string | null) => (value === 'male' || value === 'female' ? t(`option.${value}`) : '')
  const choose = async () => {
    const gender = await showSheet<string>((close) => (
      <DialogContent title={t('label.gender')}>
        <ChoiceList>
          {['male', 'female'].map((value) => (
            <ChoiceRow
              key={value}
              label={textOf(value)}
              isChosen={value === input.value}
              onPress={() => close(value)}
              testID={`option_${value}`}
            />
          ))}
        </ChoiceList>
      </DialogContent>
    ))
    if (gender) onChanged(gender)
  }
  return (
    <ChoiceField
      label={t('label.gender')}
      hint={t('hintText.gender')}
      value={textOf(input.value)}
      error={errorToShow(input, status)}
      onPress={choose}
      testID={testID}
    />
  )
}

interface BirthdateProps extends Omit<PersonFieldProps, 'onChanged'> {
  readonly onChanged: (date: ServerDate) => void
}

/** Its value is a text such as "31/12/1990". */
export function BirthdateWidget({ input, status, onChanged, testID }: BirthdateProps) {
  const { t } = useTranslation()
  const choose = async () => {
    const date = await showBirthdatePickerDialog(input.value ?? undefined)
    if (date) onChanged(date)
  }
  return (
    <ChoiceField
      label={t('label.birthdate')}
      hint={t('hintText.birthdate')}
      value={input.value ?? ''}
      error={errorToShow(input, status)}
      onPress={choose}
      icon="calendar"
      testID={testID}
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

export function PhoneWidget(field: PersonFieldProps) {
  const { t } = useTranslation()
  return <PersonField {...field} label={t('label.phone')} hint={t('hintText.phone')} kind="phone" filter={phoneText} />
}

export function EmailWidget({
  kind = 'email',
  ...field
}: PersonFieldProps & Pick<TextFieldProps, 'kind' | 'onSubmit'>) {
  const { t } = useTranslation()
  return <PersonField {...field} label={t('label.email')} hint={t('hintText.email')} kind={kind} filter={emailText} />
}

type PersonTextFieldProps = PersonFieldProps & Pick<TextFieldProps, 'label' | 'hint' | 'kind' | 'filter'>

function PersonField({ input, status, onChanged, ...field }: PersonTextFieldProps) {
  return <TextField {...field} value={input.value ?? ''} error={errorToShow(input, status)} onChange={onChanged} />
}

/** One blank between words. The last one stays while the next word is to come, and is not sent. */
const nameText = (typed: string): string => typed.trimStart().replace(/\s+/g, ' ')

/** A number with up to two decimals; what is none changes nothing. Some keyboards have a comma for the point. */
function decimalText(typed: string, before: string): string {
  const text = typed.replace(',', '.')
  if (Number.isNaN(Number(text))) return before
  const [number = ''] = /^\d*\.?\d{0,2}/.exec(text.replace(/[^0-9.]/g, '')) ?? []
  return number.slice(0, 6)
}

const phoneText = (typed: string): string => digits(Number.POSITIVE_INFINITY)(typed).text
const emailText = (typed: string): string => emailAddress(typed).text
