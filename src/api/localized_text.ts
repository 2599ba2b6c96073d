import { fromKey, type Infer, model, text } from './fields'

export const localized = model({
  en: fromKey(['EN', 'en'], text),
  th: fromKey(['TH', 'th'], text),
  hk: fromKey(['zh_HK', 'zh-HK'], text),
})
export type TextLocalizationData = Infer<typeof localized>

export function fromLanguageCode(texts: TextLocalizationData | null | undefined, languageCode: string): string {
  if (!texts) return ''
  const { en, th, hk } = texts
  const isChinese = languageCode === 'zh_HK' || languageCode === 'zh-HK'
  return (isChinese && hk) || fromThaiOrEnglish(languageCode, th, en)
}

/** For texts without a Chinese translation. If the text is empty in the user's language, returns the other text. */
export function fromThaiOrEnglish(languageCode: string, thai: string | null, english: string | null): string {
  return (languageCode === 'th' ? thai || english : english || thai) || ''
}
