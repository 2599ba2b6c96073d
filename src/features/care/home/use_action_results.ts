import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { showSkipConsultSuccessModal } from '../sheets/skip_consult_modal'
import { useRenewal } from '../subscription/use_renewal'
import { type CareBloc, CarePageLoaded, CareRenewSubscription } from './care_bloc'

export function useActionResults(bloc: CareBloc): void {
  const reload = () => bloc.add(new CarePageLoaded())
  useRenewal(bloc, {
    renewAgain: () => bloc.add(new CareRenewSubscription({ isAgreed: true })),
    reload,
    leavesAfterRefusal: true,
  })
  useSubmission(bloc, {
    statusOf: ({ skipConsultStatus }) => skipConsultStatus,
    onSuccess: () => void showSkipConsultSuccessModal().then(reload),
    onFailure: ({ skipFailure }) => showNotice(failureMessage(skipFailure)),
  })
}
