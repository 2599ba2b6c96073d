/** With this many digits behind the point, rounded, and thousands in groups: 1,234.50. */
export function fixedNumber(amount: number, decimalDigits: number): string {
  const [whole = '', fraction] = amount.toFixed(decimalDigits).split('.')
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',')
  return fraction === undefined ? grouped : `${grouped}.${fraction}`
}

/** At most two digits behind the point, without zeros at their end: 1,234.5. */
export function numberFormat(amount: number): string {
  return fixedNumber(amount, 2).replace(/\.?0+$/, '')
}

/** 940, 1.23K, 18.4K, 2M: three digits say enough. */
export function compactNumber(count: number): string {
  const short = Number(count.toPrecision(3))
  if (short >= 1_000_000) return `${short / 1_000_000}M`
  return short >= 1_000 ? `${short / 1_000}K` : `${short}`
}

/** Coins are whole as a rule; of a broken amount both digits show. */
export const CoinFormat = {
  format: (amount: number): string => fixedNumber(amount, Number.isInteger(amount) ? 0 : 2),
}

/** The whole number that a text from outside holds; null when it holds none. */
export const wholeNumberOf = (text: string | null | undefined): number | null =>
  text && /^\s*[+-]?\d{1,15}\s*$/.test(text) ? Number(text) : null
