import { withinTime } from '../core/wait'
import { appLinks } from '../platform/app_links'
import { type PushMessage, pushMessaging } from '../platform/push_messaging'
import { logError } from '../telemetry/error_log'
import { type AppLink, readAppLink } from './app_link'

/** What opened the app. It steers the first screen once. */
export interface Launch {
  readonly link: AppLink | null
  readonly message: PushMessage | null
}

export const ordinaryLaunch: Launch = { link: null, message: null }

/** How long the phone may take to say what opened the app. */
const PATIENCE = 3000

export async function readLaunch(): Promise<Launch> {
  const [url, message] = await Promise.all([ask(appLinks.initialLink), ask(pushMessaging.initialMessage)])
  return { link: url ? readAppLink(url) : null, message }
}

async function ask<Answer>(question: () => Promise<Answer | null>): Promise<Answer | null> {
  try {
    return await withinTime(PATIENCE, question())
  } catch (error) {
    logError(error)
    return null
  }
}
