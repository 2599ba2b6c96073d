import type { Language } from '../core/language'

/** Does nothing, because the native app contains the fonts. */
export const loadFonts = (): void => {}

/** The font Questrial has no Thai letters and no bold style. */
export const fontFamily = (language: Language, isBold: boolean): string =>
  language === 'th' || isBold ? 'Prompt' : 'Questrial'
