import { bool, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** The app offers the first two. */
export const paymentOptionType = enumByName(['CREDIT_CARD', 'INSTALLMENT', 'QR_CODE'])
export type PaymentOptionType = Infer<typeof paymentOptionType>

/** With what a cart or an order is paid. */
export const paymentInfoData = model({
  method: paymentOptionType,
  /** The last digits of the card. */
  creditCardSuffix: text,
  /** In months. */
  installmentTermsLength: int,
  /** Of the bank. */
  logo: text,
  cardName: localized,
  ...eachIfReadable({
    /** The bank's installment plan at the payment gateway. */
    installmentSourceType: text,
  }),
})
export type PaymentInfoData = Infer<typeof paymentInfoData>

/** A bank that lends the price of an order. */
const installmentBank = model({
  cardName: localized,
  logo: text,
  sourceType: text,
  /** The numbers of months on offer. */
  installmentTermsLength: listOf(int),
})
export type InstallmentBank = Infer<typeof installmentBank>

/** A way to pay for this cart. */
export const paymentOptionData = model({
  type: paymentOptionType,
  /** What the server says to it. */
  infoMessage: localized,
  isActive: bool,
  installmentBanks: listOf(installmentBank),
})
export type PaymentOptionData = Infer<typeof paymentOptionData>
