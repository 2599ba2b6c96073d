import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import type { FailureReason } from '../../api/load_and_send'
import { authenticationBloc } from '../../authentication/authentication_bloc'
import type { Bloc } from '../../core/bloc'
import { wait } from '../../core/wait'
import { useBlocListener } from '../bloc_hooks'
import { showErrorAlert, showProgressDialog } from '../dialogs/alerts'
import { whyItFailed } from '../why_it_failed'

interface SubmissionState {
  /** As forms and single calls name it. */
  readonly status: string
  readonly errorMessage?: FailureReason
}

interface Submission<State> {
  /** For controllers that make several calls: how far this one is. */
  readonly statusOf?: (state: State) => string
  readonly onSuccess: (state: State) => void
  /** Some failures have a page of their own. Answers true when it leads there, which takes no waiting. */
  readonly leadOn?: (state: State) => boolean
  /** Tells the user in place of an alert. If it returns false, the alert shows all the same. */
  readonly onFailure?: (state: State) => unknown
  /** How long the please-wait dialog stays, in milliseconds. */
  readonly waitAfterSuccess?: number
  readonly waitAfterFailure?: number
}

/** Follows a form that is being sent: please wait, then go on, or say what went wrong. */
export function useSubmission<State extends SubmissionState>(
  bloc: Bloc<State>,
  {
    statusOf = (state) => state.status,
    onSuccess,
    leadOn,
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
      if (!isSuccess && leadOn?.(now)) return hideProgress.current()
      await wait(isSuccess ? waitAfterSuccess : waitAfterFailure)
      hideProgress.current()
      if (bloc.isClosed) return // a link or a sign-out has led away meanwhile
      if (isSuccess) onSuccess(now)
      // If the session has ended, the user is told so, and needs no other reason.
      else if (!authenticationBloc().state.sessionEnd && (!onFailure || onFailure(now) === false)) sayWhatWentWrong(now)
    } else {
      hideProgress.current()
    }
  })
}

function sayWhatWentWrong({ errorMessage }: SubmissionState): void {
  void showErrorAlert(whyItFailed(errorMessage), errorMessage === null ? i18next.t('error.error') : undefined)
}

const isOneOf = (status: string, ...statuses: string[]): boolean => statuses.includes(status)
