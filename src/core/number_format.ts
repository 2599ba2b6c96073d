export function fixedNumber(amount: number, decimalDigits: number): string {
  const [whole = '', fraction] = amount.toFixed(decimalDigits).split('.')
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',')
  return fraction === undefined ? grouped : `${grouped}.${fraction}`
}

/** Rounds to two decimal digits and removes trailing zeros: 1,234.5. */
export function numberFormat(amount: number): string {
  return fixedNumber(amount, 2).replace(/\.?0+$/, '')
}

/** Rounds to three significant digits: 940, 1.23K, 18.4K, 2M. */
export function compactNumber(count: number): string {
  const short = Number(count.toPrecision(3))
  if (short >= 1_000_000) return `${short / 1_000_000}M`
  return short >= 1_000 ? `${short / 1_000}K` : `${short}`
}

/** For the shop, which shows coins like prices: 12.50. Other pages use `numberFormat`: 12.5. */
export const CoinFormat = {
  format: (amount: number): string => fixedNumber(amount, Number.isInteger(amount) ? 0 : 2),
}

export const parseWholeNumber = (text: string | null | undefined): number | null =>
  text && /^\s*[+-]?\d{1,15}\s*$/.test(text) ? Number(text) : null
