import { deviceFacts } from '../platform/device'
import { AppConfig, build } from '../session/build_settings'

export function storePage(app = AppConfig.appName): string {
  const { APP_STORE_URL, PLAY_STORE_URL, CARE_APP_STORE_URL, CARE_PLAY_STORE_URL } = build()
  const isIos = deviceFacts().operatingSystem === 'ios'
  if (app === 'care') return isIos ? CARE_APP_STORE_URL : CARE_PLAY_STORE_URL
  return isIos ? APP_STORE_URL : PLAY_STORE_URL
}
