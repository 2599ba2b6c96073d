import type appTexts from '../../../assets/translations/en/app.json'
import { userRepository } from '../../session/user_repository'

/** Removes unsupported characters from the typed text. */
export type Filter = (typed: string) => FilteredText
export interface FilteredText {
  readonly text: string
  /** Explains a harmless change to the user. */
  readonly note?: Message
  /** Set if the text has lost letters or digits, so that it may no longer say what the user means. */
  readonly loss?: Message
}
type Message = {
  readonly key:
    | `inputNote.${keyof typeof appTexts.inputNote}`
    | 'validation.useOnlyEnglish'
    | 'validation.useThaiOrEnglish'
  readonly limit?: number
}

/** Longer addresses may not fit on the parcel label. */
const LONG_ADDRESS = 250

/** Filter for names and addresses on parcels. Thai letters are only allowed for users or addresses in Thailand. */
export function filteringENTextInputFormatter(countryCode?: string): Filter {
  const isThai = allowsThai(countryCode)
  const unsupported = isThai ? /[^ก-๙ a-zA-Z0-9'-/]/g : /[^ a-zA-Z0-9'-/]/g
  return (typed) => {
    const plain = withPlainPunctuation(typed)
    const { text, ...messages } = without(unsupported, plain, isThai)
    return { text, note: text.length > LONG_ADDRESS ? { key: 'inputNote.long' } : undefined, ...messages }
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
  return { text: number, loss: looksLikePhoneNumber ? undefined : { key: 'inputNote.digits' } }
}

export const postalCode: Filter = (typed) => {
  const plain = withPlainDigits(withPlainPunctuation(typed))
  const filtered = without(/[^a-zA-Z0-9 -]/g, plain)
  return filtered.text.length > 10 ? cut(filtered.text, 10) : filtered
}

export const emailAddress: Filter = (typed) => {
  const filtered = typed.length > 64 ? cut(typed, 64) : { text: typed }
  return { ...filtered, text: emailText(filtered.text) }
}

/** Removes spaces, and replaces the curly apostrophes that phone keyboards insert. */
export const emailText = (typed: string): string => withPlainApostrophes(typed.replace(/\s/g, ''))

function without(unsupported: RegExp, typed: string, isThai = false): FilteredText {
  const text = typed.replace(unsupported, '')
  const removed = typed.match(unsupported)?.join('') ?? ''
  if (/[\p{L}\p{N}]/u.test(removed)) {
    return { text, loss: { key: isThai ? 'validation.useThaiOrEnglish' : 'validation.useOnlyEnglish' } }
  }
  return removed ? { text, note: { key: isThai ? 'inputNote.thaiOrEnglish' : 'inputNote.english' } } : { text }
}

const cut = (text: string, limit: number): FilteredText => ({
  text: text.slice(0, limit),
  loss: { key: 'inputNote.cut', limit },
})

/** Replaces the curly apostrophes and long dashes that phone keyboards insert. */
const withPlainPunctuation = (typed: string) =>
  withPlainApostrophes(typed.replace(/\r\n|\s/g, ' ')).replace(/[‐-—]/g, '-')

const withPlainApostrophes = (typed: string) => typed.replace(/[‘’]/g, "'")

const THAI_AND_WIDE_DIGITS = '๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９'
const withPlainDigits = (typed: string) =>
  typed.replace(/[๐-๙０-９]/g, (digit) => String(THAI_AND_WIDE_DIGITS.indexOf(digit) % 10))
