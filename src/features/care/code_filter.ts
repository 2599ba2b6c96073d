const LONGEST_CODE = 16

/** For fields that take a code. Shops print theirs in groups with dashes between them. */
export const codeFilter = (typed: string): string =>
  typed
    .replace(/[^a-z\d]/gi, '')
    .slice(0, LONGEST_CODE)
    .toUpperCase()
