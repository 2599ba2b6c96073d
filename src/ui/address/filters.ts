import type appTexts from '../../../assets/translations/en/app.json'
import { userRepository } from '../../session/user_repository'

/** What a field keeps of what was typed or pasted, and a word on the rest. */
export type Filter = (typed: string) => { readonly text: string; readonly note?: Note }
export type Note = { readonly key: `inputNote.${keyof typeof appTexts.inputNote}`; readonly limit?: number }

/** Longer than an address on a parcel can be. */
const LONG = 250

/**
 * For what is printed on a parcel: English letters, digits and simple signs; Thai letters too for users in Thailand
 * and for addresses there.
 */
export function filteringENTextInputFormatter(countryCode?: string): Filter {
  const isThai = takesThai(countryCode)
  const others = isThai ? /[^ก-๙ a-zA-Z0-9'-/]/g : /[^ a-zA-Z0-9'-/]/g
  return (typed) => {
    const plain = withPlainSigns(typed)
    const text = plain.replace(others, '')
    if (text !== plain) return { text, note: { key: isThai ? 'inputNote.thaiOrEnglish' : 'inputNote.english' } }
    return { text, note: text.length > LONG ? { key: 'inputNote.long' } : undefined }
  }
}

export function takesThai(countryCode?: string): boolean {
  return userRepository.isThai() || countryCode?.toLowerCase() === 'th'
}

/** The blanks, dashes and brackets of a pasted number go without a word. */
export function digits(limit: number): Filter {
  return (typed) => {
    const plain = withPlainDigits(typed)
    const number = plain.replace(/[^0-9]/g, '')
    if (number.length > limit) return cut(number, limit)
    return { text: number, note: /[^0-9\p{P}\p{Cf}\s+]/u.test(plain) ? { key: 'inputNote.digits' } : undefined }
  }
}

/** Some countries have letters in it. */
export const postalCode: Filter = (typed) => {
  const plain = withPlainDigits(withPlainSigns(typed))
  const text = plain.replace(/[^a-zA-Z0-9 -]/g, '')
  if (text.length > 10) return cut(text, 10)
  return { text, note: text === plain ? undefined : { key: 'inputNote.english' } }
}

export const emailAddress: Filter = (typed) => {
  const { text, note } = typed.length > 64 ? cut(typed, 64) : { text: typed }
  return { text: text.replace(/\s/g, ''), note }
}

const cut = (text: string, limit: number) =>
  ({ text: text.slice(0, limit), note: { key: 'inputNote.cut', limit } }) as const

/** Phones and documents write blanks, apostrophes and dashes in their own ways. */
const withPlainSigns = (typed: string) =>
  typed
    .replace(/\r\n|\s/g, ' ')
    .replace(/[‘’]/g, "'")
    .replace(/[‐-—]/g, '-')

/** Thai digits, and the wide ones of Chinese keyboards. */
const withPlainDigits = (typed: string) => typed.replace(/[๐-๙０-９]/g, (digit) => String(digit.charCodeAt(0) & 0xf))
