import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { FailureReason } from '../../api/load_and_send'
import type { CardType, OmiseCardInput } from '../../api/payments/omise_card_input'
import { Button } from '../button'
import { CheckboxRow } from '../forms/checkbox'
import { FormFields, useFieldsOfForm } from '../forms/form_page'
import { SideBySide } from '../forms/side_by_side'
import { TextField } from '../forms/text_field'
import { space } from '../theme'
import {
  type CardErrors,
  type CardFields,
  cardInputOf,
  caretAfterExpiryDigits,
  detectCardType,
  fieldsOf,
  findCardErrors,
  formatExpiry,
} from './card_fields'
import { CardHeader } from './card_header'
import { PaymentAgreement } from './payment_agreement'

interface CreditCardFormProps {
  /** The user can't submit the form again while the returned promise is pending. */
  readonly onSubmit: (card: OmiseCardInput) => unknown
  readonly onChanged?: (card: OmiseCardInput) => void
  /** Message of the last failure. If it is about the card number, the number stays marked until the user changes it. */
  readonly failureReason?: FailureReason
  readonly submitText: string
  readonly initialCard?: OmiseCardInput
  readonly isSeparateName?: boolean
  readonly isChargedOnce?: boolean
  readonly showSaveCard?: boolean
  readonly isSaveCard?: boolean
  readonly onSaveCardChanged?: (isSaveCard: boolean) => void
}

/** The card form of all payment pages. Never store the card data on the device. */
export function CreditCardFormWidget({
  onSubmit,
  onChanged,
  failureReason,
  submitText,
  initialCard,
  isSeparateName = false,
  isChargedOnce = false,
  showSaveCard = false,
  isSaveCard: isInitiallySaved = false,
  onSaveCardChanged,
}: CreditCardFormProps) {
  const { t } = useTranslation()
  const [card, setCard] = useState<CardFields>(() => fieldsOf(initialCard))
  // Autofill can change several fields before the next render. This ref contains all changes.
  const latestCard = useRef(card)
  const [cardType, setCardType] = useState<CardType | null>(null)
  const [isSaveCard, setIsSaveCard] = useState(isInitiallySaved)
  const [isAcceptAgreement, setIsAcceptAgreement] = useState(false)
  const [isSubmitted, setIsSubmitted] = useState(false)
  const [sentNumber, setSentNumber] = useState<string>()
  const isNumberRefused = card.cardNumber === sentNumber && failureReason === t('validation.creditCard.cardInvalid')
  const errors: CardErrors = isSubmitted ? findCardErrors(card, isSeparateName) : {}
  const [isBusy, setIsBusy] = useState(false)
  const isSending = useRef(false)
  const fields = useFieldsOfForm()

  function change(edit: Partial<CardFields>): void {
    const newCard = { ...latestCard.current, ...edit }
    latestCard.current = newCard
    setCard(newCard)
    setCardType(detectCardType(newCard.cardNumber))
    onChanged?.(cardInputOf(newCard))
  }

  async function submit(): Promise<void> {
    const currentCard = latestCard.current
    setIsSubmitted(true)
    const hasErrors = Object.keys(findCardErrors(currentCard, isSeparateName)).length > 0
    if (hasErrors || !isAcceptAgreement) return fields.scrollToFirstError()
    if (isSending.current) return
    setCardType(detectCardType(currentCard.cardNumber))
    setSentNumber(currentCard.cardNumber)
    isSending.current = true
    setIsBusy(true)
    try {
      await onSubmit(cardInputOf(isSeparateName ? currentCard : { ...currentCard, lastName: '' }))
    } finally {
      isSending.current = false
      setIsBusy(false)
    }
  }

  return (
    <FormFields>
      <View style={styles.form}>
        <CardHeader cardType={cardType} />
        <TextField
          label={t('creditCardForm.cardNumber')}
          value={card.cardNumber}
          onChange={(cardNumber) => change({ cardNumber })}
          filter={(text) => text.replace(/\D/g, '').slice(0, 16)}
          kind="cardNumber"
          error={isNumberRefused ? 'validation.creditCard.cardInvalid' : errors.cardNumber}
          testID="creditCard.cardNumber"
        />
        <SideBySide>
          <TextField
            label={t('creditCardForm.expirationDate')}
            hint="MM/YY"
            value={card.expirationDate}
            onChange={(expirationDate) => change({ expirationDate })}
            filter={formatExpiry}
            caret={caretAfterExpiryDigits(card.expirationDate)}
            kind="cardExpiry"
            error={errors.expirationDate}
            testID="creditCard.expirationDate"
          />
          <TextField
            label={t('creditCardForm.cvv')}
            value={card.securityCode}
            onChange={(securityCode) => change({ securityCode })}
            filter={(text) => text.replace(/\D/g, '').slice(0, 3)}
            kind="cardCode"
            isMasked
            error={errors.securityCode}
            testID="creditCard.cvv"
          />
        </SideBySide>
        <SideBySide>
          <TextField
            label={t(isSeparateName ? 'creditCardForm.firstName' : 'creditCardForm.cardHolderName')}
            value={card.firstName}
            onChange={(firstName) => change({ firstName })}
            filter={nameFilter}
            kind={isSeparateName ? 'givenName' : 'cardHolder'}
            onSubmit={isSeparateName ? undefined : submit}
            error={errors.firstName}
            testID="creditCard.firstName"
          />
          {isSeparateName && (
            <TextField
              label={t('creditCardForm.lastName')}
              value={card.lastName}
              onChange={(lastName) => change({ lastName })}
              filter={nameFilter}
              kind="familyName"
              onSubmit={submit}
              error={errors.lastName}
              testID="creditCard.lastName"
            />
          )}
        </SideBySide>
        <View>
          {showSaveCard && (
            <CheckboxRow
              label={t('velmorScan.saveCard')}
              isChecked={isSaveCard}
              onChange={(isChecked) => {
                onSaveCardChanged?.(isChecked)
                setIsSaveCard(isChecked)
              }}
              testID="creditCard.saveCard"
            />
          )}
          <PaymentAgreement
            isAccepted={isAcceptAgreement}
            onChange={setIsAcceptAgreement}
            isChargedOnce={isChargedOnce}
            error={isSubmitted && !isAcceptAgreement ? 'validation.consentRequired' : null}
          />
        </View>
        <Button
          label={submitText}
          kind={isChargedOnce ? 'accent' : 'primary'}
          isSpending={isChargedOnce}
          missing={!isAcceptAgreement && 'consent'}
          isBusy={isBusy}
          onPress={submit}
          testID="creditCard.submit"
        />
      </View>
    </FormFields>
  )
}

const nameFilter = (text: string): string => [...text.replace(/[0-9]/g, '')].slice(0, 20).join('')

const styles = StyleSheet.create({
  form: { gap: space.m },
})
