import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { bahtText } from '../../../ui/formats'
import { CarePackageTitle } from '../../../ui/packages/care_package_badges'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import {
  type CarePaymentBloc,
  CreditCardCancelButtonPressed,
  CreditCardSubmitted,
  PayNowButtonPressed,
} from './care_payment_bloc'

export function CreditCardDetailsWidget({ bloc }: { readonly bloc: CarePaymentBloc }) {
  const { t } = useTranslation()
  const { showCreditCardInput, creditCardErrorText, careMember, currentBilling, lastDigits } = useBlocState(
    bloc,
    (state) => state,
  )
  const { basePrice, totalDiscount, totalAmount } = currentBilling
  if (showCreditCardInput) {
    return (
      <View style={styles.card}>
        <Text kind="headline" isHeader>
          {t('carePaymentPage.card.title')}
        </Text>
        <Text kind="subheadline" color="textSoft">
          {t('carePaymentPage.card.description')}
        </Text>
        <CreditCardFormWidget
          failureReason={creditCardErrorText}
          submitText={t('carePaymentPage.card.submit')}
          isSeparateName
          onSubmit={(card) => bloc.add(new CreditCardSubmitted({ card }))}
        />
      </View>
    )
  }
  return (
    <View style={styles.card}>
      <ValueRow
        label={t('carePaymentPage.packageName')}
        value={<CarePackageTitle carePackage={careMember.packageName} fontSize={15} />}
      />
      <ValueRow label={t('carePaymentPage.card.originalPrice')} value={bahtText(basePrice ?? 0)} />
      <ValueRow label={t('carePaymentPage.card.discount')} value={bahtText(totalDiscount ?? 0)} />
      <ValueRow label={t('carePaymentPage.card.totalPayment')} value={bahtText(totalAmount ?? 0)} isTotal />
      {lastDigits && (
        <ValueRow
          label={t('careSettingPage.paymentMethod')}
          value={`${t('careSubscriptionSuccessPage.creditCard')}  *${lastDigits}`}
        />
      )}
      <Button
        label={t('careSubscriptionPage.payment.subscribeButton', { price: bahtText(totalAmount ?? 0) })}
        kind="accent"
        isSpending
        onPress={() => bloc.add(new PayNowButtonPressed())}
      />
      <Button
        label={t('carePaymentPage.changeCardNumberButton')}
        kind="secondary"
        onPress={() => bloc.add(new CreditCardCancelButtonPressed())}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, padding: space.m, gap: space.s },
})
