import i18next from 'i18next'
import type { FailureReason } from '../../../api/load_and_send'
import { isTokenUsed } from '../../../api/payments/omise_repository'
import { outcomeOf, type PlaceOrderData } from '../../../api/shop/order'
import type { Unconfirmed } from '../../../api/single_request'
import { hasSessionEnded } from '../../../session/session_end'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { confirmNewPrice } from '../../../ui/dialogs/confirmations'
import { showNotice } from '../../../ui/dialogs/notice'
import { showUnconfirmed } from '../../../ui/dialogs/unconfirmed_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { push, replaceAll, replaceAllAboveHome } from '../../../ui/navigation/navigation'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'
import { priceText } from '../price_text'
import type { MarketplaceCheckoutState } from './marketplace_checkout_bloc'

/** `placeOrder` orders without asking again whether to pay twice. */
export function showOrderOutcome(state: MarketplaceCheckoutState, placeOrder: () => void): void {
  const { placeOrderStatus, placedOrder, errorMessage, unconfirmed, formerAmount, cartData } = state
  if (placeOrderStatus === 'success' && placedOrder) openNextPage(placedOrder)
  else if (placeOrderStatus === 'changed' && formerAmount === null) {
    showNotice(i18next.t('marketplaceCheckoutPage.orderChanged'))
  } else if (placeOrderStatus === 'changed') {
    const { totalAmount, currency = null } = cartData ?? {}
    void confirmNewPrice(priceText(formerAmount, currency), priceText(totalAmount, currency), placeOrder)
  } else if (placeOrderStatus === 'failure' && unconfirmed) void askToOrderAgain(unconfirmed, state, placeOrder)
  else if (placeOrderStatus === 'failure') void showPaymentFailedDialog(errorMessage)
}

function openNextPage({ paymentStatus, order, authorizeUri }: PlaceOrderData): void {
  const { orderHash, paymentMethod } = order ?? {}
  if (outcomeOf(paymentStatus) === 'done') {
    if (order) replaceAllAboveHome('/marketplace/payment-complete', { orderData: order })
    else replaceAll('/marketplace/payment_history')
  } else if (orderHash && authorizeUri) {
    const method = paymentMethod ?? 'CREDIT_CARD'
    replaceAllAboveHome('/marketplace-installment-webview', { orderHash, authorizeUri, method })
  } else if (orderHash) replaceAllAboveHome('/marketplace-payment-processing', { orderHash })
}

async function askToOrderAgain(
  unconfirmed: Unconfirmed<PlaceOrderData>,
  { cartData }: MarketplaceCheckoutState,
  placeOrder: () => void,
): Promise<void> {
  const products = unconfirmed.result?.order?.orderDetail ?? []
  await showUnconfirmed(unconfirmed, {
    bought: products.map(({ productName, quantity }) => `${productName} × ${quantity}`).join('\n'),
    see: { label: i18next.t('marketplaceCheckoutPage.seeOrders'), onPress: () => push('/marketplace/payment_history') },
    onAgreed: cartData?.products.length === 0 ? undefined : placeOrder,
  })
}

export async function showPaymentFailedDialog(errorMessage: FailureReason): Promise<void> {
  if (await hasSessionEnded()) return
  const t = i18next.t
  const isCardUsed = isTokenUsed(errorMessage)
  const description = t(`marketplaceCheckoutPage.paymentFailedDialog.${isCardUsed ? 'cardUsed' : 'description'}`)
  await showAppAlertDialog({
    picture: <OutcomeAnimation outcome="failed" />,
    title: t('marketplaceCheckoutPage.paymentFailedDialog.title'),
    content: (
      <>
        <Text centered>{errorMessage === null ? failureMessage(errorMessage) : description}</Text>
        {errorMessage && !isCardUsed && (
          <Text kind="subheadline" color="textSoft" centered>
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
