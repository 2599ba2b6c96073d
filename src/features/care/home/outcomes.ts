import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import { wait } from '../../../core/wait'
import { useBlocListener } from '../../../ui/bloc_hooks'
import { showProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { replaceAll, topPage } from '../../../ui/navigation/navigation'
import { showSkipConsultSuccessModal } from '../sheets/skip_consult_modal'
import { type CareBloc, CarePageLoaded, type CareState } from './care_bloc'

/** Follows what the cards of the home have set going: please wait, then go on. */
export function useOutcomes(bloc: CareBloc): void {
  useOutcome(
    bloc,
    ({ renewStatus }) => renewStatus,
    async ({ renewStatus, renewType, refusal }, hideProgress) => {
      if (renewStatus === 'success') await wait(500)
      hideProgress()
      const isOver = renewStatus === 'failure' || (renewStatus === 'success' && renewType === 'INACTIVE')
      if (refusal || renewStatus === 'unanswered') showNotice(refusal || i18next.t('careSettingPage.failed'))
      // A link or a message may have led away meanwhile.
      if (isOver && !bloc.isClosed && topPage()?.route === '/dashboard') replaceAll('/care-landing-page')
    },
  )
  useOutcome(
    bloc,
    ({ skipConsultStatus }) => skipConsultStatus,
    async ({ skipConsultStatus }, hideProgress) => {
      hideProgress()
      if (skipConsultStatus === 'failure') return showNotice(i18next.t('followUp.skipFailed'))
      await showSkipConsultSuccessModal()
      bloc.add(new CarePageLoaded())
    },
  )
}

function useOutcome(
  bloc: CareBloc,
  statusOf: (state: CareState) => string,
  onEnd: (state: CareState, hideProgress: () => void) => Promise<void>,
): void {
  const hideProgress = useRef(() => {})
  useEffect(() => () => hideProgress.current(), [])
  useBlocListener(bloc, (before, now) => {
    if (statusOf(before) === statusOf(now)) return
    if (statusOf(now) === 'inProgress') hideProgress.current = showProgressDialog()
    else void onEnd(now, hideProgress.current)
  })
}
