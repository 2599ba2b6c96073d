import { input, type Rule } from './input'

const present: Rule = (value) => (value ? null : 'validation.required')
const notBlank: Rule = (value) => present(value?.trim() ?? null)

// These rules accept null, which means unknown, but not an empty text.
const notEmptied: Rule = (value) => (value === '' ? 'validation.required' : null)
const inThaiOrEnglish: Rule = (value) => (value === '' ? 'validation.useThaiOrEnglish' : null)
const inEnglish: Rule = (value) => (value === '' ? 'validation.useOnlyEnglish' : null)

const isInBodyRange = (value: string | null) => !(Number(value) < 1 || Number(value) > 240)
const EMAIL = /^[a-zA-Z0-9.!#$%&’*+/=?^_`{|}~-]+@[a-zA-Z0-9-]+(?:\.[a-zA-Z0-9-]+)*$/

export const Email = input(present, (value) => (EMAIL.test(value ?? '') ? null : 'validation.email'))
export const Password = input(present, (value) => ((value ?? '').length < 6 ? 'validation.passwordLength' : null))
export const ConfirmPassword = {
  pure: input(present).pure,
  /** When the user changes `password`, create this input again. */
  dirty: (value: string, password: string) =>
    input(present, () => (value === password ? null : 'validation.passwordNotMatch')).dirty(value),
}

export const Firstname = input(notBlank)
export const Lastname = input(notBlank)
export const Gender = input(present)
export const Biologysex = input(present)
/** A date such as "31/12/1990". */
export const Birthdate = input(present)
export const Phone = input(present)
export const Height = input(present, (value) => (isInBodyRange(value) ? null : 'validation.heightRange'))
export const Weight = input(present, (value) => (isInBodyRange(value) ? null : 'validation.weightRange'))
/** null means that the user doesn't know their blood group. */
export const BloodGroup = input(notEmptied)
/** Names of the selected ethnicities, joined by ", ". */
export const Ethnicity = input((value) => (value ? null : 'validation.ethnicityAtLeastOne'))
export const KitId = input(notBlank)
export const ProfileId = input(present)
/** URL of a photo. */
export const UrlInput = input()

export const CommentText = input(notEmptied)

// Address in any country
export const Fullname = input(inThaiOrEnglish)
export const PhoneInput = input(notEmptied)
// Address in Thailand
export const AddressInput = input(inThaiOrEnglish)
export const ProvinceInput = input(notEmptied)
export const DistrictInput = input(notEmptied)
export const SubDistrictInput = input(notEmptied)
export const ZipcodeInput = input(notEmptied)
// Address in other countries
export const AddressLineInput = input(inEnglish)
export const CityInput = input(inEnglish)
export const StateInput = input(inEnglish)
export const PostalInput = input(notEmptied)
