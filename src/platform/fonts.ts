/** Does nothing, because the native app contains the fonts. */
export const loadFonts = (): void => {}

/** Prompt is for Thai and bold texts, which Questrial doesn't support. Chinese characters use a system font. */
export const fontFamily = (language: string, isBold: boolean): string =>
  language === 'th' || isBold ? 'Prompt' : 'Questrial'
