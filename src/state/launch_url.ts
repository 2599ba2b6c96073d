import { initLogger } from '../core/console_log'
import { otherApps } from '../platform/other_apps'
import { build } from '../session/build_settings'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError } from '../telemetry/error_log'
import { redactUrl } from '../telemetry/redact_url'

const log = initLogger('launchUrl')

/** These URLs could run code, or read files and data of the app. */
const unsafeUrl =
  /^(javascript|vbscript|data|file|filesystem|content|android\.resource|intent|android-app|about|blob|view-source):/i

/** Returns false if the URL is unsafe, or is not a full URL. */
export const canLaunch = (url: string): boolean => /^[a-z][a-z\d+.-]*:/i.test(url) && !unsafeUrl.test(url)

/** Opens a URL in another app, such as the browser. Never rejects. */
export async function launchUrl(url: string): Promise<void> {
  if (!canLaunch(url)) {
    log.warning(`Unsupported scheme: ${url.replace(/:.*/s, '')}`)
    return
  }
  void analyticsRepository.logLaunchUrlEvent(url)
  const { SOCIAL_PAGE_URL, SOCIAL_APP_URL } = build()
  try {
    // If the app of the social network is not installed, open its web page.
    if (url === SOCIAL_PAGE_URL && SOCIAL_APP_URL) await otherApps.open(SOCIAL_APP_URL).catch(() => otherApps.open(url))
    else await otherApps.open(url)
  } catch {
    void logError(new Error(`Could not launch ${redactUrl(url)}`))
  }
}

/** Opens links to the support chat outside the app. Returns true for these links. */
export function launchIfChat(url: string): boolean {
  const isChat = URL.canParse(url) && new URL(url).host === new URL(build().LINE_URL).host
  if (isChat) void launchUrl(url)
  return isChat
}
