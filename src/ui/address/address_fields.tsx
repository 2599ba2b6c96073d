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
  /**
   * The status of the form. If given, the field shows its error after the form was validated. If omitted, the field
   * shows its error after the user has edited the field.
   */
  readonly status?: FormStatus
}

/** The field for the street of an address in Thailand. Accepts Thai and English letters. */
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

/** The field for one line of an address outside Thailand. */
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
  /** Country code of the address. If it is "TH", the name can contain Thai letters. */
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

/** Accepts phone numbers with and without a calling code, such as "66812345678" and "0812345678". */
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

/** A read-only field, because the sub-district determines the zip code. */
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
