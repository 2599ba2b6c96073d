import { useTranslation } from 'react-i18next'
import { dismissKeyboard } from '../../platform/keyboard_space'
import { FilteredField } from '../forms/filtered_field'
import { TextField, type TextFieldProps } from '../forms/text_field'
import { errorToShow, type FormStatus, type Input } from '../inputs/input'
import {
  allowsThai,
  emailAddress,
  type Filter,
  filteringENTextInputFormatter,
  phoneNumber,
  postalCode,
} from './filters'

export type AddressPart = Input<string | null>

interface AddressFieldProps {
  readonly input: AddressPart
  readonly label: string
  readonly onChanged: (text: string) => void
  readonly isOptional?: boolean
}

interface WithStatus {
  /** If omitted, the error stays hidden until the user edits the field. */
  readonly status?: FormStatus
}

/** Street and house number of an address in Thailand. */
export function AddressFormWidget({ status, ...field }: AddressFieldProps & WithStatus) {
  const { t } = useTranslation()
  return (
    <AddressTextField
      {...field}
      hint={t('shippingForm.buildingFloor')}
      error={errorToShow(field.input, status)}
      filter={filteringENTextInputFormatter('TH')}
      kind="streetAddress"
      isWrapped
      onSubmit={dismissKeyboard} // the next field needs no keyboard
    />
  )
}

/** One line of an address outside Thailand. */
export function AddressLineFormWidget(field: AddressFieldProps & Pick<TextFieldProps, 'hint' | 'kind'>) {
  return <AddressTextField {...field} filter={filteringENTextInputFormatter()} isWrapped />
}

export function CityFormWidget(field: AddressFieldProps) {
  const { t } = useTranslation()
  return (
    <AddressTextField {...field} hint={t('shippingForm.city')} filter={filteringENTextInputFormatter()} kind="name" />
  )
}

export function StateFormWidget(field: AddressFieldProps) {
  const { t } = useTranslation()
  return (
    <AddressTextField {...field} hint={t('shippingForm.state')} filter={filteringENTextInputFormatter()} kind="name" />
  )
}

export function PostalFormWidget(field: AddressFieldProps) {
  const { t } = useTranslation()
  return <AddressTextField {...field} hint={t('shippingForm.postalCode')} filter={postalCode} kind="postalCode" />
}

interface FullnameFieldProps extends AddressFieldProps {
  /** Names in Thailand ("TH") can contain Thai letters. */
  readonly countryCode?: string
}

export function FullnameFormWidget({ countryCode, ...field }: FullnameFieldProps) {
  const { t } = useTranslation()
  const error = errorToShow(field.input)
  return (
    <AddressTextField
      {...field}
      hint={t('hintText.fullname')}
      error={error && !allowsThai(countryCode) ? 'validation.useOnlyEnglish' : error}
      filter={filteringENTextInputFormatter(countryCode)}
      kind="fullName"
    />
  )
}

export function EmailFormWidget(field: AddressFieldProps) {
  const { t } = useTranslation()
  return <AddressTextField {...field} hint={t('hintText.email')} filter={emailAddress} kind="email" />
}

export function PhoneNumberFormWidget({ status, ...field }: AddressFieldProps & WithStatus) {
  const { t } = useTranslation()
  return (
    <AddressTextField
      {...field}
      hint={t('hintText.phone')}
      error={errorToShow(field.input, status)}
      filter={phoneNumber}
      kind="phone"
    />
  )
}

/** Read-only. The app fills in the zip code when the user selects a sub-district. */
export function ZipcodeFormWidget({ input, label }: Pick<AddressFieldProps, 'input' | 'label'>) {
  return <TextField label={label} value={input.value ?? ''} onChange={() => {}} isReadOnly testID={`${label}-input`} />
}

interface AddressTextFieldProps
  extends AddressFieldProps,
    Pick<TextFieldProps, 'error' | 'hint' | 'kind' | 'isWrapped' | 'onSubmit'> {
  readonly filter: Filter
}

function AddressTextField({ input, error = errorToShow(input), isOptional, label, ...field }: AddressTextFieldProps) {
  const { t } = useTranslation()
  return (
    <FilteredField
      {...field}
      label={isOptional ? t('shippingForm.optional', { label }) : label}
      input={input}
      error={isOptional ? null : error}
      testID={`${label}-input`}
    />
  )
}
