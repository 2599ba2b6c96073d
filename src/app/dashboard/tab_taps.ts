import { authenticationBloc, FetchExplanation } from '../../authentication/authentication_bloc'
import { userRepository } from '../../session/user_repository'
import { CheckUpgradePayment, isShopClosed, PageTapped } from '../../state/dashboard_bloc'
import type { DashboardTab } from '../../state/dashboard_tabs'
import type { TabControllers } from '../../state/tab_controllers'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { push } from '../../ui/navigation/navigation'

/** In analytics, the tabs "report" and "care" have the same name. */
const events: Readonly<Record<DashboardTab, string>> = {
  feed: 'tap_feed_tab',
  report: 'tap_report_tab',
  care: 'tap_report_tab',
  marketplace: 'tap_marketplace_tab',
  subscription: 'tap_subscription_tab',
  profile: 'tap_profile_tab',
}

export function tapTab(tab: DashboardTab, controllers: TabControllers): void {
  const { dashboard } = controllers
  const { currentTab, isPreConsultPaymentComplete } = dashboard.state
  if (tab === currentTab) {
    controllers.retryFailed()
    return
  }
  void analyticsRepository.logEvent(events[tab])

  const { careMemberId, profileId, isPremium, isGuest } = userRepository
  if (tab === 'care' || tab === 'subscription') authenticationBloc().add(new FetchExplanation())
  if (!isPremium && !isGuest) dashboard.add(new CheckUpgradePayment())

  // `isPreConsultPaymentComplete` is null until it has loaded.
  const isNewToCare = careMemberId === null && (profileId === null || isPreConsultPaymentComplete === false)
  if (tab === 'care' && isNewToCare) {
    void push('/care-landing-page')
  } else if (tab === 'marketplace' && isShopClosed(dashboard.state)) {
    void push('/visit-store/shop')
  } else {
    dashboard.add(new PageTapped({ tab }))
    controllers.refreshIfOutdated('tabTapped')
    controllers.retryFailed()
  }
}
