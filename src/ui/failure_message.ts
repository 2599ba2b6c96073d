import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/** `reason` is the server's message. It is null if the connection has failed. */
export function failureMessage(reason: FailureReason | undefined, fallback = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || fallback
}
