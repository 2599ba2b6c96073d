import i18next from 'i18next'
import type { FailureReason } from '../api/load_and_send'

/** What to tell the user, given what `reasonOf` says. A page can name what failed where the server gives no reason. */
export function whyItFailed(reason: FailureReason | undefined, withoutReason = i18next.t('error.error')): string {
  return (reason ?? i18next.t('error.loadFailedDescription')) || withoutReason
}
