import type { Language } from '../../src/core/language'

/** A text in all languages. The API uses the same keys. */
export interface Localized {
  readonly EN: string
  readonly TH: string
  readonly zh_HK: string
}

export function localized(EN: string, TH: string, zh_HK: string): Localized {
  return { EN, TH, zh_HK }
}

export function textIn(language: Language, { EN, TH, zh_HK }: Localized): string {
  return language === 'th' ? TH : language === 'zh-HK' ? zh_HK : EN
}

/** Some API records have no Chinese field. If the app is in Chinese, their English field contains the Chinese text. */
export function englishOrChinese(language: Language, { EN, zh_HK }: Localized): string {
  return language === 'zh-HK' ? zh_HK : EN
}

/** The shop writes amounts in the same way as the app. */
export function priceText(amount: number, currency: string): Localized {
  const price = `${amount.toLocaleString('en')} ${currency}`
  return localized(price, price.replace('THB', 'บาท'), price)
}

export const bahtText = (amount: number): Localized => priceText(amount, 'THB')

export type Translate = (text: Localized) => string

/** Formats a day, such as 5 Mar 2027 or 5 มี.ค. 2570. */
export function formatDate(day: string, translate: Translate): string {
  const locale = translate({ EN: 'en-GB', TH: 'th-TH', zh_HK: 'zh-HK' })
  return new Date(day).toLocaleDateString(locale, { dateStyle: 'medium', timeZone: 'UTC' })
}
