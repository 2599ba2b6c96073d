import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/** Converts the result of `reasonOf` to a text for the user. Returns `fallback` if the server gave no reason. */
export function failureMessage(reason: FailureReason | undefined, fallback = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || fallback
}
