import { fromKey, type Infer, model, text } from './fields'

/** A text that the server sends in the languages of the app. */
export const localized = model({
  english: fromKey(['EN', 'en'], text),
  thai: fromKey(['TH', 'th'], text),
  chinese: fromKey(['zh_HK', 'zh-HK'], text),
})
export type TextLocalizationData = Infer<typeof localized>

/** The text in this language, else in the one that most people can read. */
export function fromLanguageCode(texts: TextLocalizationData | null, languageCode: string): string {
  if (!texts) return ''
  const { english, thai, chinese } = texts
  switch (languageCode) {
    case 'th':
      return thai ?? english ?? ''
    case 'zh_HK':
    case 'zh-HK':
      return chinese ?? english ?? thai ?? ''
    default:
      return english ?? thai ?? ''
  }
}
