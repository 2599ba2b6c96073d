import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { popWith } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { ChangePaymentMethodBloc, CreditCardSubmitted } from './change_payment_method_bloc'

export function ChangePaymentMethodPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ChangePaymentMethodBloc())
  const failureReason = useBlocState(bloc, (state) => state.errorMessage)
  useSubmission(bloc, {
    onSuccess: () => popWith('/care-setting-change-payment-method', true),
    onFailure: ({ errorMessage: reason }) => {
      const withoutReason = t('carePaymentPage.card.invalidWithoutReason')
      showNotice(reason ? t('carePaymentPage.card.invalid', { reason }) : failureMessage(reason, withoutReason))
    },
  })
  return (
    <FormPage title={t('careChangePaymentPage.title')}>
      <Text kind="headline" isHeader>
        {t('careSubscriptionPage.payment.payWithDebitOrCreditCard')}
      </Text>
      <CreditCardFormWidget
        isSeparateName
        failureReason={failureReason}
        submitText={t('careSettingPage.changePaymentMethodModal.confirmButton')}
        onSubmit={(card) => bloc.add(new CreditCardSubmitted({ card }))}
      />
    </FormPage>
  )
}
