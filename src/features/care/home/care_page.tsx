import { useIsFocused } from '@react-navigation/native'
import { useContext, useEffect } from 'react'
import { getDateWithoutTime } from '../../../core/date_format'
import { userRepository } from '../../../session/user_repository'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useBlocState } from '../../../ui/bloc_hooks'
import { TabBannerContext, useDashboard, useTabController } from '../../../ui/dashboard_context'
import { replaceAll } from '../../../ui/navigation/navigation'
import { NotificationActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { ServerNotResponseWidget } from '../../../ui/pages/server_not_response_widget'
import { Logo } from '../../../ui/pictures/logo'
import { CareCardContainer } from '../cards/care_card_container'
import { BuiltInLayout, PreConsultLayout } from './built_in_layout'
import { CarePageLoaded, type CareState, careController, shouldRedirectToRegisterCarePage } from './care_bloc'
import { CarePageHeader } from './care_page_header'
import { useActionResults } from './use_action_results'

export function CarePage() {
  const bloc = useTabController(careController)
  const state = useBlocState(bloc, (current) => current)
  // Re-render the page when the date changes.
  useBlocState(useDashboard(), () => getDateWithoutTime().day)
  useActionResults(bloc)
  const load = () => bloc.add(new CarePageLoaded())
  const isHome = hasContent(state) && !shouldRedirectToRegisterCarePage(state)
  const banner = useContext(TabBannerContext)
  return (
    <Page title={<Logo app="care" />} actions={<NotificationActionWidget summaryBloc={notificationSummaryBloc()} />}>
      <LandingPageRedirect />
      <ScrollContent onRefresh={load} testID="care_home">
        {isHome && <CarePageHeader careMember={state.subscriptionData?.careMember ?? null} />}
        {/* If the banner appeared before the header, the header would move it while the user taps on it. */}
        {(isHome || state.status === 'failure') && banner}
        <LoadedContent status={state.status} errorMessage={state.errorMessage} onReload={load}>
          {() => isHome && <Content state={state} onReload={load} />}
        </LoadedContent>
      </ScrollContent>
    </Page>
  )
}

/** Separate from `CarePage`, so that focus changes do not re-render the whole page. */
function LandingPageRedirect() {
  const bloc = useTabController(careController)
  const isShown = useBlocState(useDashboard(), ({ currentTab }) => currentTab === 'care')
  const isInFront = useIsFocused() && isShown
  // Don't interrupt users who are on another page or tab.
  const shouldRedirect = useBlocState(bloc, needsLandingPage) && isInFront
  useEffect(() => {
    if (shouldRedirect) replaceAll('/care-landing-page')
  }, [shouldRedirect])
  return null
}

const needsLandingPage = (state: CareState): boolean =>
  userRepository.isGuest || (state.status === 'success' && shouldRedirectToRegisterCarePage(state))

const hasContent = ({ cards, subscriptionData, isPreConsultPaymentComplete }: CareState): boolean =>
  cards.length > 0 || subscriptionData !== null || isPreConsultPaymentComplete !== null

function Content({ state, onReload }: { readonly state: CareState; readonly onReload: () => void }) {
  const { areCardsOn, cards, cardFailure, isPreConsultPaymentComplete, subscriptionData } = state
  if (areCardsOn && cards.length > 0) return <CareCardContainer cards={cards} />
  const isBeforePackage = isPreConsultPaymentComplete && !subscriptionData?.careMember?.packageName
  return (
    <>
      {isBeforePackage ? <PreConsultLayout /> : <BuiltInLayout />}
      {cardFailure !== undefined && <ServerNotResponseWidget message={cardFailure} onReload={onReload} />}
    </>
  )
}
