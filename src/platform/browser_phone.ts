/** Empty, because only browsers need a simulated phone. See `browser_phone.web.ts`. */
export {}
