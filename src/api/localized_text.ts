import { type Language, languageOf } from '../core/language'
import { fromKey, type Infer, model, text } from './fields'

export const localized = model({
  en: fromKey(['EN', 'en'], text),
  th: fromKey(['TH', 'th'], text),
  hk: fromKey(['zh_HK', 'zh-HK'], text),
})
export type TextLocalizationData = Infer<typeof localized>

/** `tag` can also be "zh_HK", as the server writes it. If a language is missing, returns the text in another one. */
export function fromLanguageCode(texts: TextLocalizationData | null | undefined, tag: Language | 'zh_HK'): string {
  return textsInOrder(texts, tag).find((text) => text !== null) ?? ''
}

/** For buttons and choices. An empty text counts as missing, because they all need a label. */
export function labelFromLanguageCode(texts: TextLocalizationData | null | undefined, tag: Language): string {
  return textsInOrder(texts, tag).find(Boolean) ?? ''
}

function textsInOrder(texts: TextLocalizationData | null | undefined, tag: Language | 'zh_HK') {
  if (!texts) return []
  const { en, th, hk } = texts
  const language = languageOf(tag)
  return language === 'th' ? [th, en] : [language === 'zh-HK' ? hk : null, en, th]
}

/** For texts without a Chinese translation. If the text is empty in the user's language, returns the other text. */
export function fromThaiOrEnglish(language: Language, thai: string | null, english: string | null): string {
  return (language === 'th' ? thai || english : english || thai) || ''
}
