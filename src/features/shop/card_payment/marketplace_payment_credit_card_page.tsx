import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { CreditCardWarningCard } from '../../../ui/card_form/credit_card_warning_card'
import { showNotice } from '../../../ui/dialogs/notice'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { popWith } from '../../../ui/navigation/navigation'
import { AppBoxDecoration, space } from '../../../ui/theme'
import { CreditCardSubmitted, MarketplacePaymentCreditCardBloc } from './marketplace_payment_credit_card_bloc'

export function MarketplacePaymentCreditCardPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplacePaymentCreditCardBloc())
  const failureReason = useBlocState(bloc, (state) => state.errorMessage)
  useSubmission(bloc, {
    onSuccess: ({ cardToken }) => cardToken && popWith('/marketplace/payment-method/credit-card', { cardToken }),
    onFailure: ({ isRefused, errorMessage }) => {
      if (isRefused) showNotice(t('paymentMethodPage.creditCardInvalid'), errorMessage)
      return isRefused
    },
  })
  return (
    <FormPage title={t('paymentMethodPage.creditCard')}>
      <CreditCardWarningCard />
      <View style={styles.card}>
        <CreditCardFormWidget
          failureReason={failureReason}
          submitText={t('button.continue')}
          onSubmit={(card) => bloc.add(new CreditCardSubmitted({ card }))}
        />
      </View>
    </FormPage>
  )
}

const styles = StyleSheet.create({ card: { ...AppBoxDecoration.card, padding: space.m } })
