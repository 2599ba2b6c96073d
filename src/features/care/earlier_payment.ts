import i18next from 'i18next'
import { showNotice } from '../../ui/dialogs/notice'
import { showOutcomeDialog } from '../../ui/dialogs/outcome_dialog'
import { momentText } from '../../ui/formats'

/**
 * Tells the customer that a payment may still succeed, and offers to pay again. `tab` is the tab that will show the
 * result.
 */
export function showPendingPayment(
  startedAt: number | null,
  payAgain: () => unknown,
  tab: 'subscription' | 'care' = 'subscription',
): Promise<void> {
  const t = i18next.t
  return showOutcomeDialog({
    title:
      startedAt === null
        ? t('careEarlierPayment.pending.titleWithoutTime')
        : t('careEarlierPayment.pending.title', { time: momentText(startedAt) }),
    content: t('careEarlierPayment.pending.description', { tab: t(`bottomnav.${tab}`) }),
    secondary: { label: t('careEarlierPayment.pending.payAgain'), onPress: payAgain, isSpending: true },
    testID: 'pending_payment',
  })
}

export function showEarlierPayment(startedAt: number | null): void {
  if (startedAt !== null) showNotice(i18next.t('careEarlierPayment.paid', { time: momentText(startedAt) }))
}
