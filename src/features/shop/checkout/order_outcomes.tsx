import i18next from 'i18next'
import { outcomeOf, type PlaceOrderData } from '../../../api/shop/order'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import { OutcomeSign } from '../../../ui/pictures/outcome_sign'
import { Text } from '../../../ui/text'
import type { MarketplaceCheckoutState } from './marketplace_checkout_bloc'

/** Says what has come of the order, or leads on. */
export function tellOfOrder({ placeOrderStatus, placedOrder, errorMessage }: MarketplaceCheckoutState): void {
  if (placeOrderStatus === 'success' && placedOrder) followOrder(placedOrder)
  else if (placeOrderStatus === 'changed') showNotice(i18next.t('marketplaceCheckoutPage.orderChanged'))
  else if (placeOrderStatus === 'failure') void showPaymentFailedDialog(errorMessage)
  else if (placeOrderStatus === 'unclear') void showNotConfirmedYetDialog()
}

/** The order is placed: to its receipt, or to what its payment still needs. */
function followOrder({ paymentStatus, order, authorizeUri }: PlaceOrderData): void {
  const isPaid = outcomeOf(paymentStatus) === 'paid'
  const { orderHash, paymentMethod } = order ?? {}
  if (isPaid && order) replaceAll('/marketplace/payment-complete', { orderData: order })
  else if (!isPaid && orderHash && authorizeUri) {
    replaceAll('/marketplace-installment-webview', { orderHash, authorizeUri, method: paymentMethod ?? 'CREDIT_CARD' })
  } else if (!isPaid && orderHash) replaceAll('/marketplace-payment-processing', { orderHash })
  else {
    replaceAll('/marketplace/payment_history')
    if (!isPaid) showNotice(i18next.t('marketplaceCheckoutPage.notConfirmedYet.title'))
  }
}

export function showPaymentFailedDialog(errorMessage: string | null): Promise<void> {
  const t = i18next.t
  return showAppAlertDialog({
    picture: <OutcomeSign outcome="failed" />,
    title: t('marketplaceCheckoutPage.paymentFailedDialog.title'),
    content: (
      <>
        <Text centred>{t('marketplaceCheckoutPage.paymentFailedDialog.description')}</Text>
        {errorMessage && (
          <Text kind="subheadline" color="textSoft" centred>
            {t('marketplaceCheckoutPage.paymentFailedDialog.errorCode', { reason: errorMessage })}
          </Text>
        )}
      </>
    ),
    buttons: [{ label: t('marketplaceCheckoutPage.paymentFailedDialog.confirm') }],
    isDismissible: true,
    testID: 'payment_failed',
  })
}

/** Nobody knows whether the order went through. */
async function showNotConfirmedYetDialog(): Promise<void> {
  const t = i18next.t
  const isLooking = await showAppAlertDialog<boolean>({
    title: t('marketplaceCheckoutPage.notConfirmedYet.title'),
    content: t('marketplaceCheckoutPage.notConfirmedYet.description'),
    buttons: [
      { label: t('dialog.closeButton'), answer: false },
      { label: t('marketplaceCheckoutPage.notConfirmedYet.seeOrders'), answer: true },
    ],
    isDismissible: true,
    testID: 'not_confirmed_yet',
  })
  if (isLooking) await push('/marketplace/payment_history')
}
