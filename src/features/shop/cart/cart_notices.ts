import i18next from 'i18next'
import type { FailureReason } from '../../../api/load_and_send'
import { showNotice, showNoticeWithAction } from '../../../ui/dialogs/notice'
import { whyItFailed } from '../../../ui/why_it_failed'

export function showAddedToCart(openCart: () => void): void {
  showNoticeWithAction(i18next.t('marketplacePage.addToCartSuccess'), {
    label: i18next.t('marketplacePage.viewCart'),
    onPress: openCart,
  })
}

export function showNotAddedToCart(reason: FailureReason): void {
  showNotice(whyItFailed(reason, i18next.t('marketplacePage.addToCartFailed')))
}
