const MAX_LENGTH = 16

/** Input filter for voucher and discount codes. It also removes the dashes that printed codes contain. */
export const codeFilter = (typed: string): string =>
  typed
    .replace(/[^a-z\d]/gi, '')
    .slice(0, MAX_LENGTH)
    .toUpperCase()
