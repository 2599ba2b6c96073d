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

/** The bare number that is struck out beside the price. Empty where the product has never cost anything else. */
export const priceBefore = (
  { originalPrice, price }: { readonly originalPrice?: number | null; readonly price?: number | null },
  currency: string | null,
): string =>
  originalPrice == null || originalPrice === price
    ? ''
    : CurrencyFormat.format(originalPrice, currency, { onlyNumber: true })
