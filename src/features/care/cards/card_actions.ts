import type { CareCardButton, CareCardData, CareCardOf } from '../../../api/care/card'
import { availableDate, cycleData } from '../../../api/care/supplement_plan'
import { bool, int, model, thaiDate } from '../../../api/fields'
import { readBody } from '../../../api/reply'
import { initLogger } from '../../../core/console_log'
import { type DashboardBloc, PageTapped } from '../../../state/dashboard_bloc'
import { launchUrl } from '../../../state/launch_url'
import { attempt } from '../../../telemetry/error_log'
import { push, pushNamed } from '../../../ui/navigation/navigation'
import {
  type CareBloc,
  CareCardClosed,
  CareConsultArchived,
  CarePageLoaded,
  CareRenewSubscription,
  SkipConsultEvent,
} from '../home/care_bloc'
import { showConsultMeetingModal } from '../sheets/meeting_modal'
import { showRenewalOffer } from '../sheets/renewal_offer'
import { showSkipConsultModal } from '../sheets/skip_consult_modal'

const log = initLogger('CareCard')

interface CardHome {
  readonly care: CareBloc
  readonly dashboard: DashboardBloc
}

/** Runs the action of a card button. Errors are only logged. */
export function pressCardButton(card: CareCardData, button: CareCardButton, home: CardHome): void {
  void attempt(async () => {
    const { position, navigationType, path, args, url } = button
    const reloadAfter = async (page: Promise<unknown>) => {
      await page
      // The member may have changed something on the opened page. So reload the cards.
      home.care.add(new CarePageLoaded())
    }
    if (card.kind === 'consult-now' && position === 'bottom') {
      const meeting = card.data?.meetingModalData
      return meeting ? showConsultMeetingModal(meeting) : undefined
    }
    if (card.kind === 'payment' && position === 'bottom') {
      return path === '/care-payment' ? reloadAfter(openBill(card)) : undefined
    }
    if (card.kind === 'vitamin' && position === 'corner' && path === '/care-vitamin-schedule-page') {
      return reloadAfter(openPlan(card))
    }
    if (card.kind === 'care-progress' && position === 'corner' && path) {
      return reloadAfter(pushNamed(path, { cycleId: card.data?.cycleData?.cycleId }))
    }
    if (navigationType === 'route' && path) {
      const isStartDate = path === '/care-calendar-edit-page' && card.rawData
      return reloadAfter(isStartDate ? openStartDate(card, args?.canStartNow === true) : pushNamed(path, args))
    }
    if (navigationType === 'navigate' && path) return push('/link', { path }).then(() => {})
    if (navigationType === 'openModal') return openModal(card, button, home)
    if (navigationType === 'openBrowser' && url) void launchUrl(url)
    if (navigationType === 'openInAppBrowser' && url) {
      void pushNamed('/webview', { url, title: args?.title })
    }
    runCustomAction(card, button, home)
  })
}

function openBill({ data }: CareCardOf<'payment'>) {
  const { careMemberId, careMember, careCurrentBillData, isUpgrade } = data ?? {}
  if (!careMemberId || !careMember || !careCurrentBillData || isUpgrade == null) {
    throw new Error('The card has no complete bill')
  }
  return push('/care-payment', { careMemberId, careMember, billing: careCurrentBillData, isUpgradeNow: isUpgrade })
}

function openPlan({ data: vitaminData, wording }: CareCardOf<'vitamin'>) {
  if (!vitaminData) throw new Error('The card has no plan')
  return push('/care-vitamin-schedule-page', { vitaminData, wording })
}

function openStartDate({ rawData }: CareCardData, canStartNow: boolean) {
  return push('/care-calendar-edit-page', { ...readBody(model({ availableDate, cycleData }))(rawData), canStartNow })
}

const renewalData = model({ startBillingDate: thaiDate, isRecurring: bool, cycle: int, totalAmount: int })

async function openModal(card: CareCardData, button: CareCardButton, home: CardHome): Promise<void> {
  const data = card.rawData ?? {}
  if (button.modalTemplate === 'SkipConsultModal') {
    const { consultId } = readBody(model({ consultId: int }))(data)
    if (await showSkipConsultModal()) home.care.add(new SkipConsultEvent({ consultId: consultId ?? 0 }))
  }
  if (button.modalTemplate !== 'RenewConfirmationModal') return
  const { startBillingDate: nextBillingDate, ...offer } = readBody(renewalData)(data)
  await showRenewalOffer({
    ...offer,
    nextBillingDate,
    textButton: button.text,
    onPressed: (close) => {
      close()
      runCustomAction(card, button, home)
    },
  })
}

function runCustomAction({ id }: CareCardData, { customAction }: CareCardButton, { care, dashboard }: CardHome): void {
  switch (customAction) {
    case null:
      break
    case 'CareRenewSubscription':
      care.add(new CareRenewSubscription())
      break
    case 'CareConsultArchived':
      care.add(new CareConsultArchived())
      break
    case 'CareCardClosed':
      care.add(new CareCardClosed({ id }))
      break
    case 'OpenShippingAddress':
      dashboard.add(new PageTapped({ tab: 'subscription', forceOpenShippingAddress: true }))
      break
    default:
      log.warning(`Unknown custom action: ${customAction}`)
  }
}
