/** Does nothing, because the native app contains the fonts. */
export const loadFonts = (): void => {}

/**
 * The font Prompt is used for Thai and for bold texts, because the font Questrial supports neither. Chinese characters
 * use a system font.
 */
export const fontFamily = (language: string, isBold: boolean): string =>
  language === 'th' || isBold ? 'Prompt' : 'Questrial'
