import i18next from 'i18next'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { momentText } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { push, replaceAll, topPage } from '../../../ui/navigation/navigation'
import { whyItFailed } from '../../../ui/why_it_failed'
import { showSkipConsultSuccessModal } from '../sheets/skip_consult_modal'
import { CARD_MISSING } from '../subscription/renew_subscription'
import { type CareBloc, CarePageLoaded, CareRenewSubscription, type CareState } from './care_bloc'
import { payBill } from './payment_warning_card'

/** Follows what the cards of the home have set going: please wait, then go on. */
export function useOutcomes(bloc: CareBloc): void {
  // A link or a message may have led away meanwhile.
  const isHere = () => !bloc.isClosed && topPage()?.route === '/dashboard'
  useSubmission(bloc, {
    statusOf: ({ renewStatus }) => (renewStatus === 'unanswered' ? 'failure' : renewStatus),
    onSuccess: ({ renewType, earlierRenewalAt }) => {
      if (earlierRenewalAt !== null) void tellOfEarlierRenewal(earlierRenewalAt)
      else if (renewType === 'ACTIVE') showNotice(i18next.t('careSubscriptionPage.renewSuccess'))
      if (renewType === 'INACTIVE' && isHere()) replaceAll('/care-landing-page')
      if (renewType === CARD_MISSING && isHere()) void askForCard(() => bloc.add(new CareRenewSubscription()))
    },
    onFailure: (state) => {
      void tellFailedRenewal(state)
      return true
    },
    waitAfterSuccess: 500,
    waitAfterFailure: 0,
  })
  async function tellFailedRenewal({ renewStatus, refusal, unpaidRenewal }: CareState): Promise<void> {
    if (unpaidRenewal && isHere()) {
      if (await showUnpaidRenewal(refusal)) {
        await payBill(unpaidRenewal)
        return bloc.add(new CarePageLoaded())
      }
    } else if (refusal) showNotice(refusal)
    else if (renewStatus === 'unanswered') showNotice(i18next.t('carePaymentPage.card.unclear'))
    if (renewStatus === 'failure' && isHere()) replaceAll('/care-landing-page')
  }
  useSubmission(bloc, {
    statusOf: ({ skipConsultStatus }) => skipConsultStatus,
    onSuccess: () => void showSkipConsultSuccessModal().then(() => bloc.add(new CarePageLoaded())),
    onFailure: ({ skipFailure }) => {
      showNotice(whyItFailed(skipFailure))
      return true
    },
    waitAfterFailure: 0,
  })
}

/** Goes on once the member has entered a card for the next bills. */
export async function askForCard(goOn: () => void): Promise<void> {
  if (await push('/care-setting-change-payment-method')) goOn()
}

/** The member renewed before, and was never told that it went through. */
export async function tellOfEarlierRenewal(startedAt: number): Promise<void> {
  const t = i18next.t
  const isLooking = await showAppAlertDialog<boolean>({
    title: t('careEarlierPayment.renewed.title', { time: momentText(startedAt) }),
    content: t('careEarlierPayment.renewed.description'),
    buttons: [
      { label: t('dialog.closeButton'), answer: false },
      { label: t('careEarlierPayment.seePayments'), answer: true },
    ],
    isDismissible: true,
    testID: 'earlier_renewal',
  })
  if (isLooking) await push('/care_activity_page')
}

/** True: the member wants to pay with something else, and not to choose another package. */
export function showUnpaidRenewal(refusal: string | null): Promise<boolean | undefined> {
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
