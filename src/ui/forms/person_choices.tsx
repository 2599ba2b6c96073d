import { useTranslation } from 'react-i18next'
import type { EthnicityData, EthnicityResponse } from '../../api/accounts/account'
import { birthdateText } from '../../core/server_date'
import { DialogContent } from '../dialogs/alerts'
import { showBirthdatePickerDialog } from '../dialogs/birthdate_picker'
import { showSheet } from '../dialogs/dialog_stack'
import { showEthnicityDialog } from '../dialogs/ethnicity_dialog'
import { errorToShow, type FormStatus, type Input } from '../inputs/input'
import { ChoiceList, ChoiceRow } from '../row'
import { ChoiceField } from './text_field'

interface PersonChoiceProps<Answer> {
  readonly input: Input<string | null>
  readonly status: FormStatus
  readonly onChanged: (answer: Answer) => void
  readonly testID?: string
}

interface GenderProps extends PersonChoiceProps<string> {
  readonly label?: string
  readonly title?: string
  readonly testIDOfOption?: (value: string) => string
}

export function GenderWidget({
  label,
  title,
  testIDOfOption = (value) => `${field.testID}_${value}Option`,
  ...field
}: GenderProps) {
  const { t } = useTranslation()
  const options = [
    { value: 'male', label: t('option.male'), testID: testIDOfOption('male') },
    { value: 'female', label: t('option.female'), testID: testIDOfOption('female') },
  ]
  return (
    <OptionField
      {...field}
      label={label ?? t('label.gender')}
      title={title ?? t('label.gender')}
      hint={t('hintText.gender')}
      options={options}
    />
  )
}

export function BloodGroupWidget(field: PersonChoiceProps<string | null>) {
  const { t } = useTranslation()
  const key = field.testID?.replace('Input', 'Option')
  const groups = ['A', 'B', 'AB', 'O'].map((value) => ({ value, label: value, testID: `${key}_${value}` }))
  const unknown = { value: null, label: t('option.bloodGroup.null'), testID: `${key}_unknown` }
  return (
    <OptionField
      {...field}
      label={t('label.bloodGroup')}
      title={t('label.bloodGroup')}
      hint={t('hintText.bloodGroup')}
      options={[...groups, unknown]}
    />
  )
}

interface OptionFieldProps<Value> extends PersonChoiceProps<Value> {
  readonly label: string
  readonly title: string
  readonly hint: string
  readonly options: readonly { readonly value: Value; readonly label: string; readonly testID: string }[]
}

function OptionField<Value extends string | null>({
  input,
  status,
  onChanged,
  title,
  options,
  ...field
}: OptionFieldProps<Value>) {
  const choose = async () => {
    const chosen = await showSheet<{ readonly value: Value }>((close) => (
      <DialogContent title={title}>
        <ChoiceList>
          {options.map(({ value, label, testID }) => (
            <ChoiceRow
              key={value}
              label={label}
              isChosen={value === input.value}
              onPress={() => close({ value })}
              testID={testID}
            />
          ))}
        </ChoiceList>
      </DialogContent>
    ))
    if (chosen) onChanged(chosen.value)
  }
  return (
    <ChoiceField
      {...field}
      value={options.find(({ value }) => value === input.value)?.label ?? ''}
      error={errorToShow(input, status)}
      onPress={choose}
    />
  )
}

export function BirthdateWidget({ input, status, onChanged, testID }: PersonChoiceProps<string>) {
  const { t } = useTranslation()
  const choose = async () => {
    const date = await showBirthdatePickerDialog(input.value ?? undefined)
    if (date) onChanged(birthdateText(date))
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

interface EthnicityProps extends PersonChoiceProps<readonly EthnicityData[]> {
  readonly choices: EthnicityResponse | null
  readonly chosenIds: readonly number[]
}

export function EthnicityWidget({ input, status, onChanged, testID, choices, chosenIds }: EthnicityProps) {
  const { t } = useTranslation()
  const { ethnicity: ethnicities, max } = choices ?? { ethnicity: [], max: 2 }
  const choose = () =>
    showEthnicityDialog({
      ethnicities,
      max,
      selected: new Set(chosenIds),
      onChange: (ids) =>
        onChanged([...ids].flatMap((id) => ethnicities.find((ethnicity) => ethnicity.id === id) ?? [])),
    })
  return (
    <ChoiceField
      label={t('label.ethnicity')}
      hint={t('hintText.ethnicity')}
      value={input.value ?? ''}
      error={errorToShow(input, status)}
      onPress={() => void choose()}
      testID={testID}
    />
  )
}
