import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import type { FailureReason } from '../../api/load_and_send'
import { authenticationBloc } from '../../authentication/authentication_bloc'
import type { Bloc } from '../../core/bloc'
import { wait } from '../../core/wait'
import { useBlocListener } from '../bloc_hooks'
import { showErrorAlert, showProgressDialog } from '../dialogs/alerts'
import { failureMessage } from '../failure_message'

interface SubmissionState {
  /** The status of a form, such as 'submissionInProgress', or of a single request, such as 'inProgress'. */
  readonly status: string
  readonly errorMessage?: FailureReason
}

interface Submission<State> {
  /** Returns the status of the request. Only needed if this status is not `state.status`. */
  readonly statusOf?: (state: State) => string
  readonly onSuccess: (state: State) => void
  /**
   * Called immediately after a failure. Returns true if it has opened a page for this error, for example to verify the
   * account. If it returns false, an alert shows the error after `waitAfterFailure`.
   */
  readonly openErrorPage?: (state: State) => boolean
  /** Called after a failure instead of showing the error alert. If it returns false, the alert appears anyway. */
  readonly onFailure?: (state: State) => unknown
  /** How long the progress dialog stays open after a successful response, in milliseconds. */
  readonly waitAfterSuccess?: number
  readonly waitAfterFailure?: number
}

/** Shows a progress dialog while a request is in progress, then calls `onSuccess` or shows the error. */
export function useSubmission<State extends SubmissionState>(
  bloc: Bloc<State>,
  {
    statusOf = (state) => state.status,
    onSuccess,
    openErrorPage,
    onFailure,
    waitAfterSuccess = 0,
    waitAfterFailure = 2000,
  }: Submission<State>,
): void {
  const hideProgress = useRef(() => {})
  useEffect(() => () => hideProgress.current(), [])
  useBlocListener(bloc, async (before, now) => {
    const status = statusOf(now)
    if (statusOf(before) === status) return
    const isSuccess = isOneOf(status, 'success', 'submissionSuccess')
    if (isOneOf(status, 'inProgress', 'submissionInProgress')) {
      hideProgress.current = showProgressDialog()
    } else if (isSuccess || isOneOf(status, 'failure', 'submissionFailure')) {
      if (!isSuccess && openErrorPage?.(now)) return hideProgress.current()
      await wait(isSuccess ? waitAfterSuccess : waitAfterFailure)
      hideProgress.current()
      if (bloc.isClosed) return // a link or a sign-out has closed the page during the wait
      if (isSuccess) onSuccess(now)
      // If the session has ended, the app already shows a message about it.
      else if (!authenticationBloc().state.sessionEnd && (!onFailure || onFailure(now) === false)) showError(now)
    } else {
      hideProgress.current()
    }
  })
}

function showError({ errorMessage }: SubmissionState): void {
  void showErrorAlert(failureMessage(errorMessage), errorMessage === null ? i18next.t('error.error') : undefined)
}

const isOneOf = (status: string, ...statuses: string[]): boolean => statuses.includes(status)
