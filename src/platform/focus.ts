/** Does nothing. Only browsers remove the focus from an element that moves within the page. See `focus.web.ts`. */
export const keepFocus = (): void => {}
