import { type CardType, OmiseCardInput } from '../../api/payments/omise_card_input'
import type { ValidationError } from '../inputs/input'

export interface CardFields {
  /** Digits only. */
  readonly cardNumber: string
  /** Month and year, such as "12/29". While the user types, letters replace the missing digits, as in "12/2Y". */
  readonly expirationDate: string
  readonly securityCode: string
  /** The full name if the form has only one name field. */
  readonly firstName: string
  readonly lastName: string
}

export function fieldsOf(card: OmiseCardInput | undefined): CardFields {
  return {
    cardNumber: card?.cardNumber ?? '',
    expirationDate: card?.expirationMonth ? card.expirationDate : '',
    securityCode: card?.securityCode ?? '',
    firstName: card?.firstName ?? '',
    lastName: card?.lastName ?? '',
  }
}

export function cardInputOf({ expirationDate, ...card }: CardFields): OmiseCardInput {
  return new OmiseCardInput({
    ...card,
    cardType: detectCardType(card.cardNumber),
    expirationMonth: expirationDate.slice(0, 2),
    expirationYear: expirationDate.slice(3),
  })
}

export type CardErrors = Partial<Record<keyof CardFields, ValidationError>>

const brands: readonly (readonly [CardType, RegExp])[] = [
  ['visa', /^4[0-9]{12}(?:[0-9]{3})?$/],
  // 51 to 55, and 2221 to 2720
  ['mastercard', /^(?:5[1-5]\d\d|222[1-9]|22[3-9]\d|2[3-6]\d\d|27[01]\d|2720)\d{12}$/],
  ['jcb', /^(?:2131|1800|35\d{3})\d{11}$/],
  ['amex', /^3[47][0-9]{13}$/],
]

export function detectCardType(cardNumber: string): CardType | null {
  return brands.find(([, pattern]) => pattern.test(cardNumber))?.[0] ?? null
}

/** Formats "1229" as "12/29". Letters replace missing digits: "122" becomes "12/2Y", and "1" becomes "1M/YY". */
export function formatExpiry(typed: string): string {
  const digits = withShortYear(typed).replace(/\D/g, '').slice(0, 4)
  const month = digits.slice(0, 2)
  const year = digits.slice(2)
  return `${month}${'MM'.slice(month.length)}/${year}${'YY'.slice(year.length)}`
}

export function caretAfterExpiryDigits(text: string): number {
  const digits = text.replace(/\D/g, '').length
  return digits > 2 ? digits + 1 : digits
}

export function findCardErrors(card: CardFields, hasLastName: boolean): CardErrors {
  const errors = {
    cardNumber: errorOfNumber(card.cardNumber),
    expirationDate: errorOfExpiry(card.expirationDate),
    securityCode: errorOfCode(card.securityCode),
    firstName: card.firstName ? undefined : 'validation.creditCard.cardHolderNameRequired',
    lastName: card.lastName || !hasLastName ? undefined : 'validation.creditCard.lastNameRequired',
  } as const
  return Object.fromEntries(Object.entries(errors).filter(([, error]) => error))
}

function errorOfNumber(cardNumber: string): ValidationError | undefined {
  if (cardNumber === '') return 'validation.creditCard.cardRequired'
  const brand = detectCardType(cardNumber)
  if (!brand) return 'validation.creditCard.cardInvalid'
  return brand === 'amex' ? 'validation.creditCard.cardAmexNotSupport' : undefined
}

function errorOfExpiry(text: string): ValidationError | undefined {
  const [, month, year] = /^(\d\d)\/(\d\d)$/.exec(text) ?? []
  if (!month || !year) return 'validation.creditCard.expiredDateRequired'
  if (Number(month) < 1 || Number(month) > 12) return 'validation.creditCard.expiredDateMonthInvalid'
  return 2000 + Number(year) < new Date().getFullYear() ? 'validation.creditCard.expiredDateYearInvalid' : undefined
}

function errorOfCode(code: string): ValidationError | undefined {
  if (code === '') return 'validation.creditCard.cvvRequired'
  return code.length === 3 ? undefined : 'validation.creditCard.cvvInvalid'
}

/** Converts "12/2029" to "1229", because autofill enters the full year. */
function withShortYear(typed: string): string {
  const [, month, year] = /^\s*(\d{1,2})\s*[/-]\s*20(\d\d)\s*$/.exec(typed) ?? []
  return month && year ? month.padStart(2, '0') + year : typed
}
