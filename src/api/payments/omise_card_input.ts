export type CardType = 'visa' | 'mastercard' | 'jcb' | 'amex'

type CardValues = Omit<OmiseCardInput, 'name' | 'expirationDate' | 'toString' | 'toJSON'>

/**
 * A card as it was typed. It goes to the payment gateway alone, and is forgotten once there is a token; in a log, or
 * in anything that is kept, it stands without its data.
 */
export class OmiseCardInput {
  /** Digits only. */
  readonly cardNumber: string
  /** Null while the number fits no brand. */
  readonly cardType: CardType | null
  /** Two digits each. */
  readonly expirationMonth: string
  readonly expirationYear: string
  readonly securityCode: string
  /** The whole name where the form asks for it in one field. */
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
