/** The build puts the fonts into the app; each knows its own weights. */
export const loadFonts = (): void => {}

/** Questrial has neither Thai letters nor bold ones: Prompt has both. The system adds the Chinese ones by itself. */
export const fontFamily = (language: string, isBold: boolean): string =>
  language === 'th' || isBold ? 'Prompt' : 'Questrial'
