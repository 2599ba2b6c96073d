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
