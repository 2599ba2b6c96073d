/** A text in all languages, with the keys of the API. */
export interface Localized {
  readonly EN: string
  readonly TH: string
  readonly zh_HK: string
}

export function localized(EN: string, TH: string, zh_HK: string): Localized {
  return { EN, TH, zh_HK }
}

/** `language` is a language tag of the app: "en", "th" or "zh-HK". */
export function textIn(language: string | undefined, { EN, TH, zh_HK }: Localized): string {
  return language === 'th' ? TH : language === 'zh-HK' ? zh_HK : EN
}

/** Some records have fields for English and Thai only. The English field contains Chinese if the app is in Chinese. */
export function englishOrChinese(language: string | undefined, { EN, zh_HK }: Localized): string {
  return language === 'zh-HK' ? zh_HK : EN
}

export type Translate = (text: Localized) => string

/** Format: 5 Mar 2027, 5 มี.ค. 2570. */
export function formatDate(day: string, translate: Translate): string {
  const locale = translate({ EN: 'en-GB', TH: 'th-TH', zh_HK: 'zh-HK' })
  return new Date(day).toLocaleDateString(locale, { dateStyle: 'medium', timeZone: 'UTC' })
}
