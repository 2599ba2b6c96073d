import i18next from 'i18next'
import { showAlertSheet } from '../../../ui/dialogs/alerts'

export function showCancelSubscriptionModal(): Promise<true | undefined> {
  const t = i18next.t
  return showAlertSheet<true>({
    title: t('careSettingPage.cancelSubscriptionModal.title'),
    content: t('careSettingPage.cancelSubscriptionModal.description'),
    buttons: [
      {
        label: t('careSettingPage.cancelSubscriptionModal.cancelButton'),
        kind: 'danger',
        answer: true,
      },
      { label: t('careSettingPage.cancelSubscriptionModal.keepButton') },
    ],
    testID: 'cancel_subscription_sheet',
  })
}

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
