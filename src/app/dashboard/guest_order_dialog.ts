import i18next from 'i18next'
import { useEffect } from 'react'
import { hasGuestOrder, takeGuestOrder } from '../../authentication/guest_order'
import { showOutcomeDialog } from '../../ui/dialogs/outcome_dialog'
import { momentText } from '../../ui/formats'
import type { EnqueueDialog } from './dialog_queue'

/** After a sign-in, tells the member about an order that the member has placed as a guest. */
export function useGuestOrderDialog(enqueueDialog: EnqueueDialog): void {
  useEffect(() => (hasGuestOrder() ? enqueueDialog(600, showGuestOrder) : undefined), [enqueueDialog])
}

async function showGuestOrder(): Promise<void> {
  const order = takeGuestOrder()
  if (!order) return
  const t = i18next.t
  const { isPaid, startedAt, orderHash } = order
  const kind = isPaid ? 'paid' : 'pending'
  await showOutcomeDialog({
    title: t(`guestOrder.${kind}.title`, { time: momentText(startedAt) }),
    content: [t(`guestOrder.${kind}.description`), orderHash && t('guestOrder.orderNumber', { number: orderHash })]
      .filter(Boolean)
      .join('\n\n'),
    testID: 'guest_order',
  })
}
