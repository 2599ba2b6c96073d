/** The languages of the app. Requests, stored data and translations use these tags. */
export const languages = ['en', 'th', 'zh-HK'] as const
export type Language = (typeof languages)[number]

/** A language without its region. Some requests need "zh" instead of "zh-HK". */
export type LanguageCode = 'en' | 'th' | 'zh'

export const languageCodeOf = (language: Language): LanguageCode => (language === 'zh-HK' ? 'zh' : language)

/** Finds the language for a tag from outside the app, such as "th-TH" or "zh_HK". Unknown languages become English. */
export function languageOf(tag: string): Language {
  const lowerCase = tag.toLowerCase()
  if (lowerCase.startsWith('th')) return 'th'
  return lowerCase.startsWith('zh') ? 'zh-HK' : 'en'
}
