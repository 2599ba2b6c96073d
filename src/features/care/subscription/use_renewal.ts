import type { LoadState } from '../../../api/load_and_send'
import type { Bloc } from '../../../core/bloc'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { replaceAll, topPage } from '../../../ui/navigation/navigation'
import { showUnconfirmedCare } from '../unconfirmed_care'
import type { RenewalState } from './renew_subscription'

interface Renewal<State> {
  readonly onRenewed?: (state: State) => void
  /** Sends the renewal although an earlier payment may also succeed. */
  readonly renewAgain: () => void
  readonly reload: () => void
  /** True if members whose renewal is refused have to choose a package. */
  readonly leavesAfterRefusal?: boolean
}

export function useRenewal<State extends LoadState & RenewalState>(
  bloc: Bloc<State>,
  { onRenewed, renewAgain, reload, leavesAfterRefusal }: Renewal<State>,
): void {
  useSubmission(bloc, {
    statusOf: ({ renewStatus }) => renewStatus,
    onSuccess: (state) => {
      if (state.renewType === 'INACTIVE') return openLandingPage()
      reload()
      if (state.renewType === 'ACTIVE') onRenewed?.(state)
    },
    onFailure: ({ unconfirmedRenewal, refusal }) => {
      if (unconfirmedRenewal) void showUnconfirmedCare(unconfirmedRenewal, renewAgain)
      else showNotice(failureMessage(refusal))
      // The server may have created an unpaid bill, which the Care tab then shows.
      if (leavesAfterRefusal && !unconfirmedRenewal && refusal !== null) openLandingPage()
      else reload()
    },
    isCardPayment: true,
    waitAfterSuccess: 500,
  })
}

function openLandingPage(): void {
  // During the renewal, a link or a push message may have opened another page.
  if (topPage()?.route === '/dashboard') replaceAll('/care-landing-page')
}
