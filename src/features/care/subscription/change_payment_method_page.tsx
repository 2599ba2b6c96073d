import { useTranslation } from 'react-i18next'
import { useBloc } from '../../../ui/bloc_hooks'
import { CreditCardFormWidget } from '../../../ui/card_form/credit_card_form_widget'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { FormPage } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { openTab } from '../../../ui/navigation/go_home'
import { ChangePaymentMethodBloc, CreditCardSubmitted } from './change_payment_method_bloc'

/** The card that pays for the subscription from now on. */
export function ChangePaymentMethodPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ChangePaymentMethodBloc())
  useSubmission(bloc, {
    onSuccess: async () => {
      await showAppAlertDialog({ content: t('careSettingPage.updated') })
      openTab('subscription')
    },
    onFailure: ({ errorMessage: reason }) => {
      showNotice(t(`carePaymentPage.card.${reason ? 'invalid' : 'invalidWithoutReason'}`, { reason }))
      return true
    },
    waitAfterFailure: 0,
  })
  return (
    <FormPage title={t('careChangePaymentPage.title')}>
      <CreditCardFormWidget
        isSeparateName
        submitText={t('careSettingPage.changePaymentMethodModal.confirmButton')}
        onSubmit={(card) => bloc.add(new CreditCardSubmitted({ card }))}
      />
    </FormPage>
  )
}
