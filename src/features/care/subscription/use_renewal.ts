import i18next from 'i18next'
import type { LoadState } from '../../../api/load_and_send'
import type { Bloc } from '../../../core/bloc'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { showOutcomeDialog } from '../../../ui/dialogs/outcome_dialog'
import { failureMessage } from '../../../ui/failure_message'
import { momentText } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { push, replaceAll, topPage } from '../../../ui/navigation/navigation'
import { showPendingPayment } from '../earlier_payment'
import { payBill } from '../home/payment_warning_card'
import { CARD_MISSING, type RenewalState } from './renew_subscription'

interface Renewal<State> {
  readonly onRenewed: (state: State) => void
  readonly renewAgain: (isAnother?: boolean) => void
  readonly reload: () => void
}

export function useRenewal<State extends LoadState & RenewalState>(
  bloc: Bloc<State>,
  { onRenewed, renewAgain, reload }: Renewal<State>,
): void {
  // During the renewal, a link or a push message may have opened another page.
  const isDashboardOpen = () => !bloc.isClosed && topPage()?.route === '/dashboard'
  useSubmission(bloc, {
    statusOf: ({ renewStatus }) => (renewStatus === 'unclear' || renewStatus === 'notSent' ? 'failure' : renewStatus),
    onSuccess: (state) => {
      const { renewType, earlierRenewalAt, isPaymentPending, hasPaidMonths } = state
      if (isPaymentPending) showNotice(i18next.t('careComponent.paymentCard.cc.pending.title'))
      else if (earlierRenewalAt !== null) void showEarlierRenewal(earlierRenewalAt)
      else if (renewType === 'ACTIVE') onRenewed(state)
      if (renewType === 'INACTIVE' && hasPaidMonths) showNotice(failureMessage(''))
      else if (renewType === 'INACTIVE' && isDashboardOpen()) replaceAll('/care-landing-page')
      if (renewType === CARD_MISSING && isDashboardOpen()) void askForCard()
    },
    onFailure: (state) => showFailure(state),
    isCardPayment: true,
    waitAfterSuccess: 500,
  })

  async function askForCard(): Promise<void> {
    if (await push('/care-setting-change-payment-method')) renewAgain()
  }

  async function showFailure({ renewStatus, refusal, unpaidRenewal, hasPaidMonths }: RenewalState): Promise<void> {
    if (renewStatus === 'unclear') return showPendingPayment(null, () => renewAgain(true))
    if (renewStatus === 'notSent') return showNotice(failureMessage(null))
    if (!unpaidRenewal || !isDashboardOpen()) showNotice(failureMessage(refusal))
    if (!isDashboardOpen()) return
    if (unpaidRenewal && (await askToPayAnotherWay(refusal))) {
      await payBill(unpaidRenewal)
      reload()
    } else if (!hasPaidMonths) replaceAll('/care-landing-page')
  }
}

function showEarlierRenewal(startedAt: number): Promise<void> {
  const t = i18next.t
  return showOutcomeDialog({
    title: t('careEarlierPayment.renewed.title', { time: momentText(startedAt) }),
    content: t('careEarlierPayment.renewed.description'),
    primary: { label: t('careEarlierPayment.seePayments'), onPress: () => push('/care_activity_page') },
    testID: 'earlier_payment',
  })
}

function askToPayAnotherWay(refusal: string | null): Promise<boolean | undefined> {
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
