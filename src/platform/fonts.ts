/** Does nothing, because the native app contains the fonts. */
export const loadFonts = (): void => {}

/**
 * Returns the font for a text. The font Questrial has no Thai letters and no bold style, so the font Prompt is used for
 * these texts. Chinese characters use a system font.
 */
export const fontFamily = (language: string, isBold: boolean): string =>
  language === 'th' || isBold ? 'Prompt' : 'Questrial'
