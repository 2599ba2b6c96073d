import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import { Button } from '../../../ui/button'
import { CardWithImageWidget } from '../../../ui/card_with_image'
import { dateInFull } from '../../../ui/formats'
import { push } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import type { PaymentWarning } from './payment_warning'

export function payBill({ careMemberId, careMember, bill: billing, isUpgrade: isUpgradeNow }: PaymentWarning) {
  return push('/care-payment', { careMemberId, billing, careMember, isUpgradeNow })
}

interface PaymentWarningCardProps {
  readonly warning: PaymentWarning
  readonly onPressed: () => void
}

export function PaymentWarningCardWidget({ warning, onPressed }: PaymentWarningCardProps) {
  const { t } = useTranslation()
  const { words, button, bill, careMember } = warning
  const values = {
    date: bill.startBillingDate ? dateInFull(bill.startBillingDate) : '',
    cardNumber: `*${careMember.omiseTokenDetail?.lastDigits ?? ''}`,
  }
  const isFirst = words === 'first'
  return (
    <CardWithImageWidget
      image={
        <Image source={require('../../../../assets/images/payment_notify.png')} style={{ width: 96, height: 96 }} />
      }
      testID="payment_warning"
    >
      <Text kind="headline" isHeader>
        {isFirst ? t('careComponent.paymentWarning.firstTimeTitle') : t(`careComponent.paymentCard.${words}.title`)}
      </Text>
      <Text kind="subheadline" color="textSoft">
        {isFirst
          ? t('careComponent.paymentWarning.firstTimeDescription')
          : t(`careComponent.paymentCard.${words}.description`, values)}
      </Text>
      {button && (
        <Button
          label={t(`careComponent.paymentWarning.${button === 'payNow' ? 'payNowButton' : 'changeCreditCardButton'}`)}
          kind="accent"
          onPress={onPressed}
          style={{ marginTop: 12 }}
          testID="payment_warning_button"
        />
      )}
    </CardWithImageWidget>
  )
}
