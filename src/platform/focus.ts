/** Only browsers remove the focus from elements that move. See `focus.web.ts`. */
export const keepFocus = (): void => {}
