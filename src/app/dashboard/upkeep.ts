import { useIsFocused } from '@react-navigation/native'
import { useEffect, useRef } from 'react'
import { AppCheckServerStatus, authenticationBloc, FetchExplanation } from '../../authentication/authentication_bloc'
import { initLogger } from '../../core/console_log'
import { onAppResumed } from '../../platform/app_lifecycle'
import { userRepository } from '../../session/user_repository'
import { checkNewVersion } from '../../state/check_new_version'
import { CheckUpgradePayment, DashboardResumed, GetFeatureEnable } from '../../state/dashboard_bloc'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import type { TabControllers } from '../../state/tab_controllers'
import { useSession } from '../../ui/bloc_hooks'
import { checkConnection } from '../../ui/check_connection'
import { useLanguage } from '../../ui/texts'

const log = initLogger('DashboardPage')
const HOUR = 3_600_000

/** Keeps the dashboard up to date for as long as it is there. */
export function useUpkeep(controllers: TabControllers): void {
  useEffect(() => {
    void checkNewVersion.showDialogIfNewVersion()
    void checkConnection()
    const timer = setInterval(() => controllers.dashboard.add(new GetFeatureEnable()), HOUR)
    const stopListening = onAppResumed(() => {
      controllers.refresh('appResumed')
      if (controllers.refreshWhenOld('appResumedLate')) authenticationBloc().add(new FetchExplanation())
      controllers.dashboard.add(new DashboardResumed())
      notificationSummaryBloc().getNotificationSummary()
      authenticationBloc().add(new AppCheckServerStatus())
    })
    return () => {
      clearInterval(timer)
      stopListening()
    }
  }, [controllers])

  // On a page above, the user can have paid for the premium package, or moved to a country with other offers.
  const isInFront = useIsFocused()
  const country = useRef(userRepository.country)
  const wasInFront = useRef(true)
  useEffect(() => {
    const isBack = isInFront && !wasInFront.current
    wasInFront.current = isInFront
    if (isBack && userRepository.canUpgradePackage) controllers.dashboard.add(new CheckUpgradePayment())
    if (!isBack || (country.current !== null && country.current === userRepository.country)) return
    log.debug(`Country changed from ${country.current} to ${userRepository.country}`)
    country.current = userRepository.country
    controllers.dashboard.add(new GetFeatureEnable())
    controllers.refresh('countryChanged')
  }, [isInFront, controllers])

  useChangeInFront(useLanguage(), () => controllers.refresh('languageChanged'))
  const isPremium = useSession((user) => user.isPremium)
  useChangeInFront(isPremium, () => controllers.refresh('premiumChanged'))
}

/** Reacts to another value as soon as the dashboard is in front. */
function useChangeInFront<Value>(value: Value, react: () => void): void {
  const isInFront = useIsFocused()
  const known = useRef(value)
  useEffect(() => {
    if (!isInFront || known.current === value) return
    known.current = value
    react()
  })
}
