import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/**
 * Returns the text to show after a failed request. `reason` is the server's message. If `reason` is empty, returns
 * `fallback`. If `reason` is null, the connection has failed, and the text asks the user to check it.
 */
export function failureMessage(reason: FailureReason | undefined, fallback = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || fallback
}
