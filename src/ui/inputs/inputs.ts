import { input, type Rule } from './input'

const present: Rule = (value) => (value ? null : 'validation.required')
const notBlank: Rule = (value) => present(value?.trim() ?? null)

// These take what isn't known (null), but not a field that was emptied.
const notEmptied: Rule = (value) => (value === '' ? 'validation.required' : null)
const inThaiOrEnglish: Rule = (value) => (value === '' ? 'validation.useThaiOrEnglish' : null)
const inEnglish: Rule = (value) => (value === '' ? 'validation.useOnlyEnglish' : null)

const isInBodyRange = (value: string | null) => !(Number(value) < 1 || Number(value) > 240)
const EMAIL = /^[a-zA-Z0-9.!#$%&’*+/=?^_`{|}~-]+@[a-zA-Z0-9-]+(?:\.[a-zA-Z0-9-]+)*$/

// An account
export const Email = input(present, (value) => (EMAIL.test(value ?? '') ? null : 'validation.email'))
export const Password = input(present, (value) => ((value ?? '').length < 6 ? 'validation.passwordLength' : null))
export const ConfirmPassword = {
  pure: input(present).pure,
  /** `password` is the one to repeat: when it changes, make this input anew. */
  dirty: (value: string, password: string) =>
    input(present, () => (value === password ? null : 'validation.passwordNotMatch')).dirty(value),
}

// A person
export const Firstname = input(notBlank)
export const Lastname = input(notBlank)
export const Gender = input(present)
export const Biologysex = input(present)
/** A text like "31/12/1990". */
export const Birthdate = input(present)
export const Phone = input(present)
export const Height = input(present, (value) => (isInBodyRange(value) ? null : 'validation.heightRange'))
export const Weight = input(present, (value) => (isInBodyRange(value) ? null : 'validation.weightRange'))
/** null for those who don't know theirs. */
export const BloodGroup = input(notEmptied)
/** The names of the choices, joined by ", ". */
export const Ethnicity = input((value) => (value ? null : 'validation.ethnicityAtLeastOne'))
export const KitId = input(notBlank)
export const ProfileId = input(present)
/** The address of a photo. */
export const UrlInput = input()

// A post
export const CommentText = input(notEmptied)

// An address
export const Fullname = input(inThaiOrEnglish)
export const PhoneInput = input(notEmptied)
// in Thailand
export const AddressInput = input(inThaiOrEnglish)
export const ProvinceInput = input(notEmptied)
export const DistrictInput = input(notEmptied)
export const SubDistrictInput = input(notEmptied)
export const ZipcodeInput = input(notEmptied)
// elsewhere
export const AddressLineInput = input(inEnglish)
export const CityInput = input(inEnglish)
export const StateInput = input(inEnglish)
export const PostalInput = input(notEmptied)
