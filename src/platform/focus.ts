/** Only needed in browsers. See `focus.web.ts`. */
export const keepFocus = (): void => {}
