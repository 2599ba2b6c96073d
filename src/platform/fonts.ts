/** The build puts the fonts into the app; each knows its own weights. */
export const loadFonts = (): void => {}

/** Questrial has no Thai letters. The system adds the Chinese ones by itself. */
export const fontFamily = (language: string): string => (language === 'th' ? 'Prompt' : 'Questrial')
