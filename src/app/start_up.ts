import { Bloc } from '../core/bloc'
import { initLogger, switchConsoleLog } from '../core/console_log'
import { languageOf } from '../core/language'
import { setDelayFactor, wait } from '../core/wait'
import { analyticsService } from '../platform/analytics_service'
import { crashReporter } from '../platform/crash_reporter'
import { preferredLocales } from '../platform/device'
import { loadFonts } from '../platform/fonts'
import { pushMessaging } from '../platform/push_messaging'
import { lockPortrait } from '../platform/screen'
import { asksForTrackingConsent, requestTrackingConsent } from '../platform/tracking_consent'
import { onUncaughtError } from '../platform/uncaught_errors'
import { appData } from '../session/app_data'
import { AppConfig, build } from '../session/build_settings'
import { sharedPrefs } from '../session/shared_prefs'
import { userRepository } from '../session/user_repository'
import { attempt, logError } from '../telemetry/error_log'
import { installRoutes } from '../ui/navigation/navigation'
import { showLanguage } from '../ui/texts'
import { lookUpPage } from './routes'

const blocLog = initLogger('SimpleBlocObserver')

/** Must not be asynchronous, because the app renders immediately afterwards. */
export function prepare(): void {
  onUncaughtError((error) => logError(error))
  if (AppConfig.isStaging) switchConsoleLog(true)
  Bloc.observer = {
    onEvent: (event) => blocLog.info(`onEvent: ${nameOf(event)}`),
    onError: (error) => void logError(error),
  }
  loadFonts()
  setDelayFactor(build().delayFactor)
  userRepository.isTracking = !asksForTrackingConsent()
  installRoutes(lookUpPage)
}

export async function loadStoredData(): Promise<void> {
  await Promise.all([attempt(() => sharedPrefs.init()), attempt(() => appData.init())])
  userRepository.load()
  await attempt(() => showLanguage(sharedPrefs.values.locale ?? languageOf(preferredLocales()[0] ?? 'en')))
}

export async function configurePlatform(): Promise<void> {
  await attempt(lockPortrait)
  const isOn = AppConfig.isProduction || AppConfig.isAnalyticsEnabled
  await attempt(() => analyticsService.switchCollection(isOn))
  if (AppConfig.isProduction) await attempt(() => crashReporter.switchCollection(true))
  if (asksForTrackingConsent()) {
    // While the app is starting, iOS doesn't show the consent dialog.
    await wait(2000)
    userRepository.isTracking = (await attempt(requestTrackingConsent)) ?? false
  }
  await attempt(() => analyticsService.switchAdvertiserTracking(isOn && userRepository.isTracking))
  // While another question is open, iOS doesn't ask about tracking. So ask about notifications afterwards.
  await attempt(() => pushMessaging.requestPermission())
}

/** Returns the name of the event for the log. The fields can contain secrets, so don't log them. */
function nameOf(event: object): string {
  return event.toString === Object.prototype.toString ? event.constructor.name : String(event)
}
