import { useIsFocused } from '@react-navigation/native'
import { useEffect, useRef } from 'react'
import { AppCheckServerStatus, authenticationBloc, FetchExplanation } from '../../authentication/authentication_bloc'
import { initLogger } from '../../core/console_log'
import { onAppResumed } from '../../platform/app_lifecycle'
import { onReconnected } from '../../platform/network'
import { userRepository } from '../../session/user_repository'
import { checkNewVersion } from '../../state/check_new_version'
import { CheckUpgradePayment, GetFeatureEnable, PageTapped } from '../../state/dashboard_bloc'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import type { TabControllers } from '../../state/tab_controllers'
import { useSession } from '../../ui/bloc_hooks'
import { checkConnection } from '../../ui/check_connection'
import { tabRequests } from '../../ui/navigation/go_home'
import { useLanguage } from '../../ui/texts'

const log = initLogger('DashboardPage')
const HOUR = 3_600_000

export function useDashboardRefresh(controllers: TabControllers): void {
  useEffect(() => {
    void checkNewVersion.showDialogIfNewVersion()
    void checkConnection()
    const timer = setInterval(() => controllers.dashboard.add(new GetFeatureEnable()), HOUR)
    const stopListeningToNetwork = onReconnected(() => controllers.retryFailed())
    const stopListeningToRequests = tabRequests.add((tab) => {
      controllers.dashboard.add(new PageTapped({ tab }))
      controllers.refresh('shopReopened')
    })
    const stopListening = onAppResumed(() => {
      controllers.refresh('appResumed')
      if (controllers.refreshIfOutdated('appResumedLate')) authenticationBloc().add(new FetchExplanation())
      controllers.retryFailed()
      notificationSummaryBloc().getNotificationSummary()
      authenticationBloc().add(new AppCheckServerStatus())
    })
    return () => {
      clearInterval(timer)
      stopListeningToNetwork()
      stopListeningToRequests()
      stopListening()
    }
  }, [controllers])

  // When the user returns from another page, check the payment for the premium upgrade. Also refresh the tabs if the
  // region has changed.
  const isInFront = useIsFocused()
  const country = useRef(userRepository.country)
  const wasInFront = useRef(true)
  useEffect(() => {
    const hasReturned = isInFront && !wasInFront.current
    wasInFront.current = isInFront
    if (hasReturned && userRepository.canUpgradePackage) controllers.dashboard.add(new CheckUpgradePayment())
    if (!hasReturned || (country.current !== null && country.current === userRepository.country)) return
    log.debug(`Country changed from ${country.current} to ${userRepository.country}`)
    country.current = userRepository.country
    controllers.dashboard.add(new GetFeatureEnable())
    controllers.refresh('countryChanged')
  }, [isInFront, controllers])

  useChangeWhenInFront(useLanguage(), () => controllers.refresh('languageChanged'))
  const isPremium = useSession((user) => user.isPremium)
  useChangeWhenInFront(isPremium, () => controllers.refresh('premiumChanged'))
}

function useChangeWhenInFront<Value>(value: Value, onChange: () => void): void {
  const isInFront = useIsFocused()
  const lastValue = useRef(value)
  useEffect(() => {
    if (!isInFront || lastValue.current === value) return
    lastValue.current = value
    onChange()
  })
}
