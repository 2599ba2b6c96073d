export type CardType = 'visa' | 'mastercard' | 'jcb' | 'amex'

type CardValues = Omit<OmiseCardInput, 'name' | 'expirationDate' | 'toString' | 'toJSON'>

/**
 * Card data. Only the payment gateway may receive it. `toString` and `toJSON` omit the data, so that logs and storage
 * never contain it.
 */
export class OmiseCardInput {
  /** Digits only. */
  readonly cardNumber: string
  readonly cardType: CardType | null
  /** The month and the year have two digits each. */
  readonly expirationMonth: string
  readonly expirationYear: string
  readonly securityCode: string
  /** Contains the full name if the form has only one name field. */
  readonly firstName: string
  readonly lastName: string

  constructor(values: CardValues) {
    this.cardNumber = values.cardNumber
    this.cardType = values.cardType
    this.expirationMonth = values.expirationMonth
    this.expirationYear = values.expirationYear
    this.securityCode = values.securityCode
    this.firstName = values.firstName
    this.lastName = values.lastName
  }

  get name(): string {
    return this.lastName ? `${this.firstName} ${this.lastName}` : this.firstName
  }

  get expirationDate(): string {
    return `${this.expirationMonth}/${this.expirationYear}`
  }

  toString(): string {
    return `OmiseCardInput(${this.cardType})`
  }

  toJSON(): string {
    return this.toString()
  }
}
