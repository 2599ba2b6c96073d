import i18next from 'i18next'
import { showNotice, showNoticeWithAction } from '../../../ui/dialogs/notice'

/** A product lies in the cart now, which is one tap away. */
export function showAddedToCart(openCart: () => void): void {
  showNoticeWithAction(i18next.t('marketplacePage.addToCartSuccess'), {
    label: i18next.t('marketplacePage.viewCart'),
    onPress: openCart,
  })
}

/** `reason`: why, in the words of the server, if it has any. */
export function showNotAddedToCart(reason: string): void {
  showNotice(reason || i18next.t('marketplacePage.addToCartFailed'))
}
