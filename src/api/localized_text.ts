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
  switch (languageCode) {
    case 'th':
      return th ?? en ?? ''
    case 'zh_HK':
    case 'zh-HK':
      return hk ?? en ?? th ?? ''
    default:
      return en ?? th ?? ''
  }
}
