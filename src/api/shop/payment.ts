import { bool, enumByName, type Infer, int, listOf, model, text } from '../fields'
import { localized } from '../localized_text'
import { eachIfReadable } from '../readable_fields'

/** The app does not offer payments by "QR_CODE". */
export const paymentOptionType = enumByName(['CREDIT_CARD', 'INSTALLMENT', 'QR_CODE'])
export type PaymentOptionType = Infer<typeof paymentOptionType>

export const paymentInfoData = model({
  method: paymentOptionType,
  creditCardSuffix: text,
  installmentTermsLength: int,
  logo: text,
  cardName: localized,
  ...eachIfReadable({
    /** ID of the bank's installment plan at the payment gateway. */
    installmentSourceType: text,
  }),
})
export type PaymentInfoData = Infer<typeof paymentInfoData>

const installmentBank = model({
  cardName: localized,
  logo: text,
  sourceType: text,
  /** Numbers of monthly installments to choose from, such as 3, 6 and 10. */
  installmentTermsLength: listOf(int),
})
export type InstallmentBank = Infer<typeof installmentBank>

export const paymentOptionData = model({
  type: paymentOptionType,
  infoMessage: localized,
  isActive: bool,
  installmentBanks: listOf(installmentBank),
})
export type PaymentOptionData = Infer<typeof paymentOptionData>
