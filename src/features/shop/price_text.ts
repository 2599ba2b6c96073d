import { CurrencyFormat } from '../../ui/formats'

export { priceText } from '../../ui/formats'

const inFull = { decimalDigits: 2, isHideDecimalZero: true } as const

/** Returns the amount without its currency, such as "1,290". */
export const amountText = (amount: number | null | undefined, currency: string | null): string =>
  CurrencyFormat.format(amount ?? 0, currency, { ...inFull, onlyNumber: true })

/** Returns the original price without currency and decimals. Empty if the price is not reduced. */
export const originalPriceText = (
  { originalPrice, price }: { readonly originalPrice?: number | null; readonly price?: number | null },
  currency: string | null,
): string =>
  originalPrice == null || originalPrice === price
    ? ''
    : CurrencyFormat.format(originalPrice, currency, { onlyNumber: true })
