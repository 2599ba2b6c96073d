import type appTexts from '../../../assets/translations/en/app.json'
import { userRepository } from '../../session/user_repository'

/** Removes unsupported characters from the typed text. `note` explains the change to the user. */
export type Filter = (typed: string) => { readonly text: string; readonly note?: Note }
export type Note = { readonly key: `inputNote.${keyof typeof appTexts.inputNote}`; readonly limit?: number }

/** Longer addresses may not fit on the parcel label. */
const LONG_ADDRESS = 250

/** Filter for names and addresses on parcels. Thai letters are only allowed for users or addresses in Thailand. */
export function filteringENTextInputFormatter(countryCode?: string): Filter {
  const isThai = allowsThai(countryCode)
  const unsupported = isThai ? /[^ก-๙ a-zA-Z0-9'-/]/g : /[^ a-zA-Z0-9'-/]/g
  return (typed) => {
    const plain = withPlainPunctuation(typed)
    const text = plain.replace(unsupported, '')
    if (text !== plain) return { text, note: { key: isThai ? 'inputNote.thaiOrEnglish' : 'inputNote.english' } }
    return { text, note: text.length > LONG_ADDRESS ? { key: 'inputNote.long' } : undefined }
  }
}

export function allowsThai(countryCode?: string): boolean {
  return userRepository.isThai() || countryCode?.toLowerCase() === 'th'
}

export const phoneNumber: Filter = (typed) => {
  const plain = withPlainDigits(typed)
  const number = plain.replace(/[^0-9]/g, '')
  // International phone numbers have up to 15 digits.
  if (number.length > 15) return cut(number, 15)
  const looksLikePhoneNumber = /^[0-9\p{P}\p{Cf}\s+]*$/u.test(plain)
  return { text: number, note: looksLikePhoneNumber ? undefined : { key: 'inputNote.digits' } }
}

export const postalCode: Filter = (typed) => {
  const plain = withPlainDigits(withPlainPunctuation(typed))
  const text = plain.replace(/[^a-zA-Z0-9 -]/g, '')
  if (text.length > 10) return cut(text, 10)
  return { text, note: text === plain ? undefined : { key: 'inputNote.english' } }
}

export const emailAddress: Filter = (typed) => {
  const { text, note } = typed.length > 64 ? cut(typed, 64) : { text: typed }
  return { text: emailText(text), note }
}

/** Removes spaces, and replaces the curly apostrophes that phone keyboards insert. */
export const emailText = (typed: string): string => withPlainApostrophes(typed.replace(/\s/g, ''))

const cut = (text: string, limit: number) =>
  ({ text: text.slice(0, limit), note: { key: 'inputNote.cut', limit } }) as const

/** Replaces the curly apostrophes and long dashes that phone keyboards insert. */
const withPlainPunctuation = (typed: string) =>
  withPlainApostrophes(typed.replace(/\r\n|\s/g, ' ')).replace(/[‐-—]/g, '-')

const withPlainApostrophes = (typed: string) => typed.replace(/[‘’]/g, "'")

const THAI_AND_WIDE_DIGITS = '๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９'
const withPlainDigits = (typed: string) =>
  typed.replace(/[๐-๙０-９]/g, (digit) => String(THAI_AND_WIDE_DIGITS.indexOf(digit) % 10))
