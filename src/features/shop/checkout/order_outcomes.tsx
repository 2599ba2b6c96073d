import i18next from 'i18next'
import type { FailureReason } from '../../../api/load_and_send'
import { isTokenUsed } from '../../../api/payments/omise_repository'
import { outcomeOf, type PlaceOrderData } from '../../../api/shop/order'
import type { Settled } from '../../../api/single_request'
import { hasSessionEnded } from '../../../session/session_end'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { gregorianDate, momentText } from '../../../ui/formats'
import { push, replaceAll, replaceAllAboveHome } from '../../../ui/navigation/navigation'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'
import { priceText } from '../price_text'
import type { MarketplaceCheckoutState } from './marketplace_checkout_bloc'

export function showOrderOutcome(state: MarketplaceCheckoutState, placeOrder: (isAnother?: boolean) => void): void {
  const { placeOrderStatus, placedOrder, errorMessage, paymentInfo } = state
  if (placeOrderStatus === 'success' && placedOrder) openNextPage(placedOrder)
  else if (placeOrderStatus === 'changed') void confirmNewPrice(state, placeOrder)
  else if (placeOrderStatus === 'failure') void showPaymentFailedDialog(errorMessage)
  else if (placeOrderStatus === 'unclear') {
    // If the card is used up, `paymentInfo` is null. The customer must then first enter another card.
    void showNotConfirmedYetDialog(paymentInfo ? () => placeOrder(true) : null)
  }
}

function openNextPage({ paymentStatus, order, authorizeUri }: PlaceOrderData): void {
  const isPaid = outcomeOf(paymentStatus) === 'done'
  const { orderHash, paymentMethod } = order ?? {}
  if (isPaid && order) replaceAllAboveHome('/marketplace/payment-complete', { orderData: order })
  else if (!isPaid && orderHash && authorizeUri) {
    replaceAllAboveHome('/marketplace-installment-webview', {
      orderHash,
      authorizeUri,
      method: paymentMethod ?? 'CREDIT_CARD',
    })
  } else if (!isPaid && orderHash) replaceAllAboveHome('/marketplace-payment-processing', { orderHash })
  else {
    replaceAll('/marketplace/payment_history')
    if (!isPaid) showNotice(i18next.t('marketplaceCheckoutPage.notConfirmedYet.title'))
  }
}

async function confirmNewPrice(
  { formerAmount, cartData }: MarketplaceCheckoutState,
  placeOrder: () => void,
): Promise<void> {
  const t = i18next.t
  const before = priceText(formerAmount, cartData?.currency ?? null)
  const now = priceText(cartData?.totalAmount, cartData?.currency ?? null)
  if (before === now) return showNotice(t('marketplaceCheckoutPage.orderChanged'))
  const isAgreed = await showAppAlertDialog<boolean>({
    title: t('marketplaceCheckoutPage.priceChanged.title'),
    content: t('marketplaceCheckoutPage.priceChanged.description', { before, now }),
    buttons: [
      { label: t('marketplaceCheckoutPage.notNow'), answer: false },
      {
        label: t('marketplaceCheckoutPage.priceChanged.order', { now }),
        kind: 'accent',
        isSpending: true,
        answer: true,
      },
    ],
    isDismissible: true,
    testID: 'price_changed',
  })
  if (isAgreed) placeOrder()
}

export function showEarlierOrder(
  { outcome, startedAt, result }: Settled<PlaceOrderData>,
  placeOrder: (isAnother: boolean) => void,
): Promise<void> {
  const t = i18next.t
  const { orderHash } = result.order ?? {}
  const kind = outcome === 'done' ? 'paid' : 'pending'
  const orderAgain = {
    label: t('marketplaceCheckoutPage.earlierOrder.orderAgain'),
    onPress: () => placeOrder(true),
    isSpending: true,
  }
  const seePending = {
    label: t('marketplaceCheckoutPage.earlierOrder.pending.see'),
    onPress: () =>
      orderHash
        ? replaceAllAboveHome('/marketplace-payment-processing', { orderHash })
        : push('/marketplace/payment_history'),
  }
  const buttons = {
    paid: { primary: seeOrders() },
    // The customer can't return to the bank's page of the pending order, so the main button is for another order.
    pending: { secondary: seePending, primary: orderAgain },
  }
  return showOutcomeDialog({
    title: t(`marketplaceCheckoutPage.earlierOrder.${kind}.title`, {
      time: momentText(startedAt ?? Date.now(), gregorianDate),
    }),
    content: t(`marketplaceCheckoutPage.earlierOrder.${kind}.description`),
    ...buttons[kind],
    testID: 'earlier_order',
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

function showNotConfirmedYetDialog(orderAgain: (() => void) | null): Promise<void> {
  const t = i18next.t
  return showOutcomeDialog({
    title: t('marketplaceCheckoutPage.notConfirmedYet.title'),
    content: t('marketplaceCheckoutPage.notConfirmedYet.description'),
    secondary: orderAgain
      ? { label: t('marketplaceCheckoutPage.earlierOrder.orderAgain'), onPress: orderAgain, isSpending: true }
      : undefined,
    primary: seeOrders(),
    testID: 'not_confirmed_yet',
  })
}

const seeOrders = () => ({
  label: i18next.t('marketplaceCheckoutPage.notConfirmedYet.seeOrders'),
  onPress: () => push('/marketplace/payment_history'),
})
