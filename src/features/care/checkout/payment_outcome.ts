import i18next from 'i18next'
import type { PaymentType } from '../../../session/care_package'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { goHome } from '../../../ui/navigation/go_home'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import { whyItFailed } from '../../../ui/why_it_failed'
import type { BoughtSubscription } from './single_purchase'
import type { PaymentFailure, SubscriptionPaymentBloc } from './subscription_payment_bloc'
import { CarePriceLoaded, type SubscriptionPriceBloc } from './subscription_price_bloc'

/** Leads on from a purchase, or says why there is none. */
export function usePaymentOutcome(payment: SubscriptionPaymentBloc, prices: SubscriptionPriceBloc): void {
  const isWorking = useBlocState(payment, ({ cardStatus, submitStatus }) =>
    [cardStatus, submitStatus].includes('inProgress'),
  )
  useProgressDialog(isWorking)
  useBlocListener(
    payment,
    (before, { cardStatus, creditCardErrorText, submitStatus, bought, failure, paymentMethod }) => {
      if (before.cardStatus !== cardStatus && cardStatus === 'failure') {
        const what = creditCardErrorText
          ? 'careSubscriptionPage.submitFailure'
          : 'carePaymentPage.card.invalidWithoutReason'
        showNotice(i18next.t(what), creditCardErrorText)
      }
      if (before.submitStatus === submitStatus) return
      if (submitStatus === 'success' && bought) leadOn(bought)
      if (submitStatus !== 'failure' || !failure) return
      tellFailure(failure, paymentMethod)
      // What was refused may have another price by now.
      if (failure.kind === 'refused') prices.add(new CarePriceLoaded())
    },
  )
}

/** To the receipt, or to the QR code that pays the bill. */
export function leadOn({ careMember, bill, isPaid }: BoughtSubscription, isUpgradeNow = false): void {
  // Where there is nothing for a receipt, the home of Care knows more.
  if (careMember?.id == null) goHome()
  else if (isPaid) replaceAll('/care-subscription-success', { currentBilling: bill, careMember })
  else void push('/care-payment', { careMemberId: careMember.id, billing: bill, careMember, isUpgradeNow })
}

function tellFailure({ kind, code, reason }: PaymentFailure, paymentMethod: PaymentType): void {
  const t = i18next.t
  const noAnswer = whyItFailed(reason)
  const why = { refused: reason, unanswered: noAnswer, unclear: noAnswer }[kind as string]
  if (paymentMethod === 'qrCode') showNotice(t('careSubscriptionPage.payment.failure.qrCode'), why)
  else if (kind === 'unclear') showNotice(t('carePaymentPage.card.unclear'))
  else showNotice(t(`careSubscriptionPage.payment.failure.${kind}`, { code }), why)
}
