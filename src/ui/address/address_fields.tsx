import { useTranslation } from 'react-i18next'
import { dismissKeyboard } from '../../platform/keyboard_space'
import { FilteredField } from '../forms/filtered_field'
import { TextField, type TextFieldProps } from '../forms/text_field'
import { errorToShow, type FormStatus, type Input } from '../inputs/input'
import { allowsThai, digits, emailAddress, type Filter, filteringENTextInputFormatter, postalCode } from './filters'

export type AddressPart = Input<string | null>

interface AddressFieldProps {
  readonly input: AddressPart
  readonly label: string
  readonly onChanged: (text: string) => void
  readonly isOptional?: boolean
}

interface WithStatus {
  /** If set, the error appears after the whole form was validated. Otherwise, it appears after an edit of the field. */
  readonly status?: FormStatus
}

/** The street address within Thailand, in Thai or English letters. */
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
      onSubmit={dismissKeyboard} // the next field is a list, which needs no keyboard
    />
  )
}

/** A line of an address outside Thailand. */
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
  /** Country of the address. "TH" allows Thai letters. */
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

/** Doesn't add or check a country code. */
export function PhoneNumberFormWidget({ status, ...field }: AddressFieldProps & WithStatus) {
  const { t } = useTranslation()
  return (
    <AddressTextField
      {...field}
      hint={t('hintText.phone')}
      error={errorToShow(field.input, status)}
      filter={digits(12)}
      kind="phone"
    />
  )
}

/** Read-only, because the sub-district determines the zip code. */
export function ZipcodeFormWidget({ input, label }: Pick<AddressFieldProps, 'input' | 'label'>) {
  return <TextField label={label} value={input.value ?? ''} onChange={() => {}} isReadOnly testID={`${label}-input`} />
}

interface AddressTextFieldProps
  extends AddressFieldProps,
    Pick<TextFieldProps, 'error' | 'hint' | 'kind' | 'isWrapped' | 'onSubmit'> {
  readonly filter: Filter
}

function AddressTextField({ input, error = errorToShow(input), isOptional, ...field }: AddressTextFieldProps) {
  return <FilteredField {...field} input={input} error={isOptional ? null : error} testID={`${field.label}-input`} />
}
