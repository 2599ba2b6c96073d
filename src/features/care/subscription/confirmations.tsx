import i18next from 'i18next'
import type { PaymentType } from '../../../session/care_package'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { Text } from '../../../ui/text'

/** Whether the subscription shall end. */
export function showCancelSubscriptionModal(): Promise<true | undefined> {
  const t = i18next.t
  return showSheet<true>(
    (close) => (
      <DialogContent
        title={t('careSettingPage.cancelSubscriptionModal.title')}
        buttons={[
          {
            label: t('careSettingPage.cancelSubscriptionModal.cancelButton'),
            kind: 'danger',
            onPress: () => close(true),
          },
          { label: t('careSettingPage.cancelSubscriptionModal.keepButton'), onPress: close },
        ]}
      >
        <Text color="textSoft" centred>
          {t('careSettingPage.cancelSubscriptionModal.description')}
        </Text>
      </DialogContent>
    ),
    { testID: 'cancel_subscription_sheet' },
  )
}

/** Whether another card shall pay from now on. */
export function showChangePaymentMethodModal(current: PaymentType | null): Promise<true | undefined> {
  const t = i18next.t
  const title = current === 'qrCode' ? 'title' : 'updateCreditCard'
  return showSheet<true>(
    (close) => (
      <DialogContent
        title={t(`careSettingPage.changePaymentMethodModal.${title}`)}
        buttons={[
          { label: t('careSettingPage.changePaymentMethodModal.goBackButton'), kind: 'outlined', onPress: close },
          { label: t('careSettingPage.changePaymentMethodModal.confirmButton'), onPress: () => close(true) },
        ]}
      >
        <Text color="textSoft" centred>
          {t('careSettingPage.changePaymentMethodModal.description')}
        </Text>
      </DialogContent>
    ),
    { testID: 'change_payment_method_sheet' },
  )
}
