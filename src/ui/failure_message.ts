import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/**
 * Returns the message to show after a failed request. If the connection failed, `reason` is null. If the server sent no
 * message, `reason` is empty and `fallback` is returned.
 */
export function failureMessage(reason: FailureReason | undefined, fallback = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || fallback
}
