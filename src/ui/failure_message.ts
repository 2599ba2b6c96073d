import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/** Returns the error message for the result of `reasonOf`. `withoutReason` is used if the server gives no reason. */
export function failureMessage(reason: FailureReason | undefined, withoutReason = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || withoutReason
}
