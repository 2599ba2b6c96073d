import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { Divider } from '../../../ui/divider'
import { bahtText } from '../../../ui/formats'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { deduction } from './price_details'
import {
  CreditCardCancelled,
  CreditCardChanged,
  CreditCardSubmitted,
  type SubscriptionPaymentBloc,
} from './subscription_payment_bloc'
import type { SubscriptionPrice, SubscriptionPriceBloc } from './subscription_price_bloc'
import type { CarePlan } from './subscription_steps'

interface PaymentInputProps {
  readonly bloc: SubscriptionPaymentBloc
  readonly prices: SubscriptionPriceBloc
  readonly plan: CarePlan
  readonly price: SubscriptionPrice
  readonly onPay: () => void
}

export function PaymentInput({ bloc, prices, plan, price, onPay }: PaymentInputProps) {
  const { t } = useTranslation()
  const { paymentMethod, cardStatus, creditCard, creditCardErrorText } = useBlocState(bloc, (state) => state)
  const isPriceLoading = useBlocState(prices, ({ status, discountCodeStatus }) =>
    [status, discountCodeStatus].includes('inProgress'),
  )
  if (paymentMethod === 'qrCode') {
    return (
      <Button
        kind="accent"
        label={t('careSubscriptionPage.payment.generateQrCode')}
        isDisabled={isPriceLoading}
        onPress={onPay}
        testID="care_subscription_qr_code"
      />
    )
  }
  if (cardStatus !== 'success') {
    return (
      <View style={styles.card}>
        <Text kind="headline" isHeader>
          {t('careSubscriptionPage.payment.payWithDebitOrCreditCard')}
        </Text>
        <CreditCardFormWidget
          failureReason={creditCardErrorText}
          submitText={t('careSubscriptionPage.continue')}
          isSeparateName
          initialCard={creditCard ?? undefined}
          onChanged={(card) => bloc.add(new CreditCardChanged({ card }))}
          onSubmit={(card) => bloc.add(new CreditCardSubmitted({ card }))}
        />
      </View>
    )
  }
  return (
    <View style={styles.card}>
      <ValueRow label={t('carePaymentPage.packageName')} value={<CarePackageTitle carePackage={plan.carePackage} />} />
      <Divider />
      <ValueRow label={t('careSubscriptionPage.payment.originalPrice')} value={bahtText(price.originalPrice ?? 0)} />
      <ValueRow label={t('careSubscriptionPage.payment.discount')} value={deduction(price.discountAmount)} />
      <ValueRow label={t('careSubscriptionPage.payment.totalPrice')} value={bahtText(price.totalAmount)} isTotal />
      <Button
        label={t('careSubscriptionPage.payment.subscribeButton', { price: bahtText(price.totalAmount) })}
        kind="accent"
        isSpending
        isDisabled={isPriceLoading}
        onPress={onPay}
        testID="care_subscription_pay"
      />
      <Button
        kind="secondary"
        label={t('careSubscriptionPage.payment.cancel')}
        onPress={() => bloc.add(new CreditCardCancelled())}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, gap: space.s, paddingHorizontal: 12, paddingVertical: space.m },
})
