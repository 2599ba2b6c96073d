import i18next from 'i18next'
import { useEffect, useRef } from 'react'
import { wait } from '../../../core/wait'
import { useBlocListener } from '../../../ui/bloc_hooks'
import { showAppAlertDialog, showProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { replaceAll, topPage } from '../../../ui/navigation/navigation'
import { showSkipConsultSuccessModal } from '../sheets/skip_consult_modal'
import { type CareBloc, CarePageLoaded, type CareState } from './care_bloc'
import { payBill } from './payment_warning_card'

/** Follows what the cards of the home have set going: please wait, then go on. */
export function useOutcomes(bloc: CareBloc): void {
  useOutcome(
    bloc,
    ({ renewStatus }) => renewStatus,
    async ({ renewStatus, renewType, refusal, unpaidRenewal }, hideProgress) => {
      if (renewStatus === 'success') await wait(500)
      hideProgress()
      if (renewStatus === 'success' && renewType === 'ACTIVE')
        showNotice(i18next.t('careSubscriptionPage.renewSuccess'))
      // A link or a message may have led away meanwhile.
      const isHere = () => !bloc.isClosed && topPage()?.route === '/dashboard'
      if (unpaidRenewal && isHere()) {
        if (await showUnpaidRenewal(refusal)) {
          await payBill(unpaidRenewal)
          return bloc.add(new CarePageLoaded())
        }
      } else if (refusal || renewStatus === 'unanswered') showNotice(refusal || i18next.t('careSettingPage.failed'))
      const isOver = renewStatus === 'failure' || (renewStatus === 'success' && renewType === 'INACTIVE')
      if (isOver && isHere()) replaceAll('/care-landing-page')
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

/** True: the member wants to pay with something else, and not to choose another package. */
export function showUnpaidRenewal(refusal: string): Promise<boolean | undefined> {
  const t = i18next.t
  return showAppAlertDialog({
    title: t('carePage.unpaidRenewal.title'),
    content: refusal,
    buttons: [
      { label: t('careQuizStartPage.viewCareProductButton'), answer: false },
      { label: t('carePage.unpaidRenewal.payButton'), answer: true },
    ],
    testID: 'unpaid_renewal',
  })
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
