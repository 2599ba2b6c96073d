import i18next from 'i18next'
import { showAppAlertDialog } from '../../ui/dialogs/alerts'
import { showNotice } from '../../ui/dialogs/notice'
import { momentText } from '../../ui/formats'

/** The bank has not decided about a payment yet. True: the customer pays again all the same. */
export function askToPayAgain(startedAt: number | null): Promise<boolean | undefined> {
  const t = i18next.t
  return showAppAlertDialog({
    title:
      startedAt === null
        ? t('careComponent.paymentCard.cc.pending.title')
        : t('careEarlierPayment.pending.title', { time: momentText(startedAt) }),
    content: t('careEarlierPayment.pending.description'),
    buttons: [
      { label: t('careEarlierPayment.pending.payAgain'), answer: true },
      { label: t('dialog.closeButton'), answer: false },
    ],
    isDismissible: true,
    testID: 'pending_payment',
  })
}

/** Says that an earlier attempt went through. True: the customer wants to see what the button names. */
export function tellOfEarlierSuccess(title: string, content: string, button: string): Promise<boolean | undefined> {
  return showAppAlertDialog({
    title,
    content,
    buttons: [
      { label: i18next.t('dialog.closeButton'), answer: false },
      { label: button, answer: true },
    ],
    isDismissible: true,
    testID: 'earlier_payment',
  })
}

/** For pages that show the receipt. */
export function noteEarlierPayment(startedAt: number | null): void {
  if (startedAt !== null) showNotice(i18next.t('careEarlierPayment.paid', { time: momentText(startedAt) }))
}
