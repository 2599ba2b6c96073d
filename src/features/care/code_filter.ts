const MAX_LENGTH = 16

/** Input filter for voucher and discount codes. Removes the dashes of printed codes. */
export const codeFilter = (typed: string): string =>
  typed
    .replace(/[^a-z\d]/gi, '')
    .slice(0, MAX_LENGTH)
    .toUpperCase()
