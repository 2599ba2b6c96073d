import { input, type Rule } from './input'

const required: Rule = (value) => (value ? null : 'validation.required')
const notBlank: Rule = (value) => required(value?.trim() ?? null)

const filledOrNull: Rule = (value) => (value === '' ? 'validation.required' : null)
// Address fields remove letters of unsupported languages. If no text is left, the error names the supported languages.
const thaiOrEnglishOrNull: Rule = (value) => (value === '' ? 'validation.useThaiOrEnglish' : null)
const englishOrNull: Rule = (value) => (value === '' ? 'validation.useOnlyEnglish' : null)

const isInBodyRange = (value: string | null) => !(Number(value) < 1 || Number(value) > 240)
const EMAIL = /^[a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@[a-zA-Z0-9-]+(?:\.[a-zA-Z0-9-]+)*$/

export const Email = input(required, (value) => (EMAIL.test(value ?? '') ? null : 'validation.email'))
export const Password = input(required, (value) => ((value ?? '').length < 6 ? 'validation.passwordLength' : null))
export const ConfirmPassword = {
  pure: input(required).pure,
  /** Compares `value` with `password`. When the user changes one of them, call `dirty` again. */
  dirty: (value: string, password: string) =>
    input(required, () => (value === password ? null : 'validation.passwordNotMatch')).dirty(value),
}

export const Firstname = input(notBlank)
export const Lastname = input(notBlank)
export const Gender = input(required)
export const Biologysex = input(required)
/** A date such as "31/12/1990". */
export const Birthdate = input(required)
export const Phone = input(required)
export const Height = input(required, (value) => (isInBodyRange(value) ? null : 'validation.heightRange'))
export const Weight = input(required, (value) => (isInBodyRange(value) ? null : 'validation.weightRange'))
/** Null if the user has selected "Not known". */
export const BloodGroup = input(filledOrNull)
/** Names of the selected ethnicities, joined by ", ". */
export const Ethnicity = input((value) => (value ? null : 'validation.ethnicityAtLeastOne'))
export const KitId = input(notBlank)
export const ProfileId = input(required)
export const UrlInput = input()

export const CommentText = input(filledOrNull)

// Inputs for all addresses
export const Fullname = input(thaiOrEnglishOrNull)
export const PhoneInput = input(filledOrNull)

// Additional inputs for addresses in Thailand
export const AddressInput = input(thaiOrEnglishOrNull)
export const ProvinceInput = input(filledOrNull)
export const DistrictInput = input(filledOrNull)
export const SubDistrictInput = input(filledOrNull)
export const ZipcodeInput = input(filledOrNull)

// Additional inputs for addresses outside Thailand
export const AddressLineInput = input(englishOrNull)
export const CityInput = input(englishOrNull)
export const StateInput = input(englishOrNull)
export const PostalInput = input(filledOrNull)
