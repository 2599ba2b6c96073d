import i18next from 'i18next'
import type careTexts from '../../../../assets/translations/en/care.json'
import type { Settled } from '../../../api/single_request'
import type { PaymentType } from '../../../session/care_package'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { momentText } from '../../../ui/formats'
import { goHome } from '../../../ui/navigation/go_home'
import { push, replaceAll } from '../../../ui/navigation/navigation'
import { showPendingPayment } from '../earlier_payment'
import { switchToSubscriber } from '../switch_to_subscriber'
import { PaidAgain, type PaymentFailure, type SubscriptionPaymentBloc } from './subscription_payment_bloc'
import { CarePriceLoaded, type SubscriptionPriceBloc } from './subscription_price_bloc'
import type { BoughtSubscription } from './subscription_request'

export function usePaymentOutcome(payment: SubscriptionPaymentBloc, prices: SubscriptionPriceBloc): void {
  const isWorking = useBlocState(payment, ({ cardStatus, submitStatus }) =>
    [cardStatus, submitStatus].includes('inProgress'),
  )
  const isCardPayment = useBlocState(payment, ({ paymentMethod }) => paymentMethod === 'creditCard')
  useProgressDialog(isWorking, { isCardPayment })
  useBlocListener(
    payment,
    (before, { cardStatus, creditCardErrorText, submitStatus, bought, failure, paymentMethod }) => {
      if (before.cardStatus !== cardStatus && cardStatus === 'failure') {
        const message = creditCardErrorText
          ? i18next.t('careSubscriptionPage.submitFailure')
          : failureMessage(creditCardErrorText, i18next.t('carePaymentPage.card.invalidWithoutReason'))
        showNotice(message, creditCardErrorText)
      }
      if (before.submitStatus === submitStatus) return
      const payAgain = () => payment.add(new PaidAgain())
      if (submitStatus === 'success' && bought) {
        const hasOpenQrCode = bought.outcome === 'pending' && bought.result.bill.paymentType === 'qrCode'
        if (hasOpenQrCode && paymentMethod === 'creditCard') void askAboutQrCode(() => openBill(bought), payAgain)
        else showPurchase(bought)
      }
      if (submitStatus !== 'failure' || !failure) return
      showFailure(failure, paymentMethod, payAgain)
      // The price may have changed. So reload it.
      if (failure.kind === 'refused') prices.add(new CarePriceLoaded())
    },
  )
}

/** Opens the receipt or the QR code. Some purchases need an explanation first. */
export function showPurchase(bought: Settled<BoughtSubscription>): void {
  const isPaid = bought.outcome === 'done'
  const needsDialog = isPaid ? bought.isEarlier : bought.result.bill.paymentType !== 'qrCode'
  if (needsDialog) void showEarlierPurchase(bought)
  else openBill(bought)
}

/** Shown if the customer wants to pay by card, but may already have paid with a QR code. */
function askAboutQrCode(openQrCode: () => void, payByCard: () => void): Promise<void> {
  const t = i18next.t
  return showOutcomeDialog({
    title: t('careEarlierPayment.qrCode.title'),
    content: t('careEarlierPayment.qrCode.description'),
    secondary: { label: t('careEarlierPayment.qrCode.payByCard'), onPress: payByCard, isSpending: true },
    primary: { label: t('careEarlierPayment.qrCode.check'), onPress: openQrCode },
    testID: 'pending_qr_code',
  })
}

function openBill({ outcome, result }: Settled<BoughtSubscription>, isAnother = false): void {
  const { careMember, bill, isUpgrade: isUpgradeNow = false } = result
  // Without `careMember`, the receipt and the payment page can't open.
  if (careMember?.id == null) goHome()
  else if (outcome === 'done') replaceAll('/care-subscription-success', { currentBilling: bill, careMember })
  else void push('/care-payment', { careMemberId: careMember.id, billing: bill, careMember, isUpgradeNow, isAnother })
}

export function showEarlierPurchase(bought: Settled<BoughtSubscription>): Promise<void> {
  const { outcome, startedAt, result } = bought
  const { careMember, bill } = result
  const openPurchase = async () => {
    if (careMember) await switchToSubscriber(careMember)
    openBill(bought, outcome === 'pending')
  }
  if (outcome === 'pending') return showPendingPayment(startedAt, openPurchase)
  const t = i18next.t
  const texts = 'careSubscriptionPage.earlierPurchase'
  const title = bill.totalAmount ? 'careEarlierPayment.paid' : (`${texts}.redeemed` as const)
  return showOutcomeDialog({
    title:
      startedAt === null
        ? t('careSubscriptionPage.selectProfile.profileCard.alreadySubscribed')
        : t(title, { time: momentText(startedAt) }),
    content: t(`${texts}.description`, { name: careMember?.memberProfile?.firstName ?? '' }),
    primary: { label: t(`${texts}.seeReceipt`), onPress: openPurchase },
    testID: 'earlier_payment',
  })
}

function showFailure(
  { kind, code, reason, startedAt }: PaymentFailure,
  paymentMethod: PaymentType,
  payAgain: () => void,
): void {
  if (kind === 'unclear') return void showPendingPayment(startedAt, payAgain)
  const explanation = kind === 'cardUsed' ? '' : failureMessage(reason, '')
  showNotice(failureText(paymentMethod === 'qrCode' ? 'qrCode' : kind, { code }), explanation)
}

/** The server's error code can be empty. The text then must not contain two spaces. */
export const failureText = (
  kind: keyof typeof careTexts.careSubscriptionPage.payment.failure,
  values: { readonly code: string; readonly message?: string },
): string => i18next.t(`careSubscriptionPage.payment.failure.${kind}`, values).replace(/ {2,}/g, ' ')
