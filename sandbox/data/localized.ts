/** A text as the operator's servers send it. */
export interface Localized {
  readonly EN: string
  readonly TH: string
  readonly zh_HK: string
}

export function localized(EN: string, TH: string, zh_HK: string): Localized {
  return { EN, TH, zh_HK }
}

/** For calls that answer in one language, named as the app names it. */
export function textIn(language: string | undefined, { EN, TH, zh_HK }: Localized): string {
  return language === 'th' ? TH : language === 'zh-HK' ? zh_HK : EN
}

/** For records with room for English and Thai only: in the place of English, readers in Hong Kong find Chinese. */
export function inPlaceOfEnglish(language: string | undefined, { EN, zh_HK }: Localized): string {
  return language === 'zh-HK' ? zh_HK : EN
}

/** Tells a text in the language of somebody. */
export type Say = (text: Localized) => string

/** As people read it: 5 Mar 2027, 5 มี.ค. 2570. */
export function dayIn(day: string, say: Say): string {
  const locale = say({ EN: 'en-GB', TH: 'th-TH', zh_HK: 'zh-HK' })
  return new Date(day).toLocaleDateString(locale, { dateStyle: 'medium', timeZone: 'UTC' })
}
