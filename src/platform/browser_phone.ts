/** A real phone needs no stand-in: see `browser_phone.web.ts`. */
export {}
