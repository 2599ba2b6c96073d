/** Only browsers need `window.phone`. See `browser_phone.web.ts`. */
export {}
