import i18next from 'i18next'
import type { FailureReason } from '../../api/load_and_send'
import { whyItFailed } from '../../ui/why_it_failed'

/** If the connection was lost, nobody knows whether the card was accepted. */
export function whyCardFailed(reason: FailureReason): string {
  const t = i18next.t
  if (reason) return t('carePaymentPage.card.invalid', { reason })
  return whyItFailed(reason, t('carePaymentPage.card.invalidWithoutReason'))
}
