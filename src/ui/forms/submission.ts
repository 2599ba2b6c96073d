import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import type { FailureReason } from '../../api/load_and_send'
import type { Bloc } from '../../core/bloc'
import { wait } from '../../core/wait'
import { hasSessionEnded } from '../../session/session_end'
import { useBlocListener } from '../bloc_hooks'
import { showErrorAlert, showProgressDialog } from '../dialogs/alerts'
import { failureMessage } from '../failure_message'

interface SubmissionState {
  readonly status: string
  readonly errorMessage?: FailureReason
}

interface Submission<State> {
  readonly statusOf?: (state: State) => string
  readonly onSuccess: (state: State) => void
  /** Replaces the error alert. Return false to show the alert anyway. */
  readonly onFailure?: (state: State) => unknown
  readonly isCardPayment?: boolean
  /** Milliseconds before the progress dialog closes. */
  readonly waitAfterSuccess?: number
}

/** Shows a progress dialog during a request. Shows an alert if the request fails. */
export function useSubmission<State extends SubmissionState>(
  bloc: Bloc<State>,
  { statusOf = (state) => state.status, onSuccess, onFailure, isCardPayment, waitAfterSuccess = 0 }: Submission<State>,
): void {
  const hideProgress = useRef(() => {})
  useEffect(() => () => hideProgress.current(), [])
  useBlocListener(bloc, async (before, now) => {
    const status = statusOf(now)
    if (statusOf(before) === status) return
    const isSuccess = isOneOf(status, 'success', 'submissionSuccess')
    if (isOneOf(status, 'inProgress', 'submissionInProgress')) {
      hideProgress.current = showProgressDialog({ isCardPayment })
    } else if (isSuccess || isOneOf(status, 'failure', 'submissionFailure')) {
      if (isSuccess) await wait(waitAfterSuccess)
      // If the session has ended, the app shows another message.
      const isSessionOver = !isSuccess && (await hasSessionEnded())
      hideProgress.current()
      if (bloc.isClosed || isSessionOver) return
      if (isSuccess) onSuccess(now)
      else if (!onFailure || onFailure(now) === false) showError(now)
    } else {
      hideProgress.current()
    }
  })
}

function showError({ errorMessage }: SubmissionState): void {
  const title = errorMessage ? undefined : i18next.t('error.error')
  void showErrorAlert(failureMessage(errorMessage, i18next.t('error.tryAgain')), title)
}

const isOneOf = (status: string, ...statuses: string[]): boolean => statuses.includes(status)
