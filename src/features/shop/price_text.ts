import { CurrencyFormat } from '../../ui/formats'

const inFull = { decimalDigits: 2, isHideDecimalZero: true } as const

/** "1,290 THB", "24.90 EUR", always on one line. */
export const priceText = (amount: number | null | undefined, currency: string | null): string =>
  CurrencyFormat.format(amount ?? 0, currency, inFull)
    .trim()
    .replace(' ', '\u00A0')

/** The same where the currency stands beside it already. Rupiah always have theirs. */
export const amountText = (amount: number | null | undefined, currency: string | null): string =>
  CurrencyFormat.format(amount ?? 0, currency, { ...inFull, onlyNumber: true })
