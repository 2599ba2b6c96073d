import { useTranslation } from 'react-i18next'
import { AppConfig } from '../../session/build_settings'
import { CheckboxRow } from '../forms/checkbox'
import type { ValidationError } from '../inputs/input'
import { push } from '../navigation/navigation'
import { Text, TextLink } from '../text'

interface PaymentAgreementProps {
  readonly isAccepted: boolean
  readonly onChange: (isAccepted: boolean) => void
  readonly isChargedOnce?: boolean
  readonly error?: ValidationError | null
}

export function PaymentAgreement({ isAccepted, onChange, isChargedOnce = false, error }: PaymentAgreementProps) {
  const { t } = useTranslation()
  const isChargedRegularly = AppConfig.isCare && !isChargedOnce
  const agreement = t(`creditCardForm.agreement.${isChargedRegularly ? 'care' : 'dna'}`)
  return (
    <CheckboxRow
      label={agreement}
      isChecked={isAccepted}
      onChange={onChange}
      error={error}
      testID="creditCardForm.agreementCheckbox"
    >
      <Text kind="subheadline">
        {agreement}
        <TextLink kind="subheadline" onPress={openAgreement}>
          {t('creditCardForm.agreementLink')}
        </TextLink>
      </Text>
    </CheckboxRow>
  )
}

const openAgreement = () => void push(AppConfig.isCare ? '/care/payment-policy' : '/terms_and_conditions')
