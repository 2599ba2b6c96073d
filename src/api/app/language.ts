import { type Infer, model, text } from '../fields'

export const languageData = model({ title: text, languageCode: text, countryCode: text })
export type LanguageData = Infer<typeof languageData>

export function languageTag({ languageCode, countryCode }: LanguageData): string {
  if (!languageCode) return 'en'
  return countryCode ? `${languageCode}-${countryCode}` : languageCode
}
