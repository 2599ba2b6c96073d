import i18next from 'i18next'
import type { FailureReason } from '../../../api/load_and_send'
import { showNotice, showNoticeWithAction } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'

export function showAddedToCart(openCart: () => void): void {
  showNoticeWithAction(i18next.t('marketplacePage.addToCartSuccess'), {
    label: i18next.t('marketplacePage.viewCart'),
    onPress: openCart,
  })
}

export function showNotAddedToCart(reason: FailureReason): void {
  showNotice(failureMessage(reason, i18next.t('marketplacePage.addToCartFailed')))
}
