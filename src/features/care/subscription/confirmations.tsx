import i18next from 'i18next'
import { showAlertSheet } from '../../../ui/dialogs/alerts'

/** Resolves to true if the member confirms the cancellation. */
export function showCancelSubscriptionModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    title: t('careSettingPage.cancelSubscriptionModal.title'),
    content: t('careSettingPage.cancelSubscriptionModal.description'),
    buttons: [
      { label: t('careSettingPage.cancelSubscriptionModal.cancelButton'), kind: 'danger', answer: true },
      { label: t('careSettingPage.cancelSubscriptionModal.keepButton') },
    ],
    testID: 'cancel_subscription_sheet',
  })
}

/** Resolves to true if the member wants to save another card. */
export function showChangePaymentMethodModal(hasCard: boolean): Promise<true | undefined> {
  const t = i18next.t
  const title = hasCard ? 'updateCreditCard' : 'title'
  return showAlertSheet<true>({
    title: t(`careSettingPage.changePaymentMethodModal.${title}`),
    content: t('careSettingPage.changePaymentMethodModal.description'),
    buttons: [
      { label: t('careSettingPage.changePaymentMethodModal.goBackButton') },
      { label: t('careSettingPage.changePaymentMethodModal.confirmButton'), answer: true },
    ],
    testID: 'change_payment_method_sheet',
  })
}
