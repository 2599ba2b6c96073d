import { initLogger } from '../core/console_log'
import { otherApps } from '../platform/other_apps'
import { build } from '../session/build_settings'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError } from '../telemetry/error_log'
import { publicPartOf } from '../telemetry/public_address'

const log = initLogger('launchUrl')

/** Web pages, the dialler, mail, the operator's own apps, and those in which the operator can be met. */
const schemes = /^(https?|tel|mailto|sms|velmordna|velmorcare|line|fb):/i

/**
 * Opens an address outside the app. It may come from a server or a page: what is none of these kinds is dropped. Never
 * fails, so that a button needs no more than this.
 */
export async function launchUrl(url: string): Promise<void> {
  if (!schemes.test(url)) {
    log.warning(`Unsupported scheme: ${url.replace(/:.*/s, '')}`)
    return
  }
  void analyticsRepository.logLaunchUrlEvent(url)
  const { SOCIAL_PAGE_URL, SOCIAL_APP_URL } = build()
  try {
    // Who lacks the app of the network reads the page.
    if (url === SOCIAL_PAGE_URL && SOCIAL_APP_URL) await otherApps.open(SOCIAL_APP_URL).catch(() => otherApps.open(url))
    else await otherApps.open(url)
  } catch {
    void logError(new Error(`Could not launch ${publicPartOf(url)}`))
  }
}
