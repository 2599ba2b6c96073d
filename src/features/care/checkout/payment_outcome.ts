import i18next from 'i18next'
import type careTexts from '../../../../assets/translations/en/care.json'
import { isTokenUsed } from '../../../api/payments/omise_repository'
import type { ServerRecord } from '../../../api/single_request'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { goHome } from '../../../ui/navigation/go_home'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import type { CarePurchase } from '../care_payment'
import { showUnconfirmedCare } from '../unconfirmed_care'
import { PaidAgain, type SubscriptionPaymentBloc, type SubscriptionPaymentState } from './subscription_payment_bloc'
import { CarePriceLoaded, type SubscriptionPriceBloc } from './subscription_price_bloc'

export function usePaymentOutcome(payment: SubscriptionPaymentBloc, prices: SubscriptionPriceBloc): void {
  const isWorking = useBlocState(payment, ({ cardStatus, submitStatus }) =>
    [cardStatus, submitStatus].includes('inProgress'),
  )
  const isCardPayment = useBlocState(payment, ({ paymentMethod }) => paymentMethod === 'creditCard')
  useProgressDialog(isWorking, { isCardPayment })
  useBlocListener(payment, (before, now) => {
    const { cardStatus, creditCardErrorText, submitStatus, bought, unconfirmed, errorCode } = now
    if (before.cardStatus !== cardStatus && cardStatus === 'failure') {
      const message = creditCardErrorText
        ? i18next.t('careSubscriptionPage.submitFailure')
        : failureMessage(creditCardErrorText, i18next.t('carePaymentPage.card.invalidWithoutReason'))
      showNotice(message, creditCardErrorText)
    }
    if (before.submitStatus === submitStatus) return
    if (submitStatus === 'success' && bought) openPurchase(bought)
    if (submitStatus !== 'failure') return
    if (unconfirmed) void showUnconfirmedCare(unconfirmed, () => payment.add(new PaidAgain()))
    else showFailure(now)
    // The price may have changed. So reload it.
    if (errorCode !== null) prices.add(new CarePriceLoaded())
  })
}

/** Opens the receipt, or the page with the QR code. */
export function openPurchase({ outcome, result }: ServerRecord<CarePurchase>, isUpgradeNow = false): void {
  const { careMember, bill } = result
  if (outcome === 'done' && careMember && bill) {
    replaceAll('/care-subscription-success', { currentBilling: bill, careMember })
  } else if (outcome === 'done') {
    goHome()
    showNotice(i18next.t('careSubscriptionPage.subscriptionSuccess'))
  } else if (careMember?.id != null && bill) {
    void push('/care-payment', { careMemberId: careMember.id, billing: bill, careMember, isUpgradeNow })
  } else {
    showNotice(failureText('qrCode'))
  }
}

function showFailure({ paymentMethod, errorMessage, errorCode }: SubscriptionPaymentState): void {
  const kind = paymentMethod === 'qrCode' ? 'qrCode' : errorCode === null ? 'unanswered' : 'refused'
  if (isTokenUsed(errorMessage)) showNotice(failureText('cardUsed'))
  else showNotice(failureText(kind, { code: errorCode }), failureMessage(errorMessage, ''))
}

/** The server's error code can be empty. The text then must not contain two spaces. */
export const failureText = (
  kind: keyof typeof careTexts.careSubscriptionPage.payment.failure,
  values: { readonly code?: string | null; readonly message?: string } = {},
): string => i18next.t(`careSubscriptionPage.payment.failure.${kind}`, values).replace(/ {2,}/g, ' ')
