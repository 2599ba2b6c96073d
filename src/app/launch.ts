import { withTimeout } from '../core/wait'
import { appLinks } from '../platform/app_links'
import { localNotifications } from '../platform/local_notifications'
import { pushMessaging } from '../platform/push_messaging'
import { attempt } from '../telemetry/error_log'
import { type AppLink, readAppLink } from './app_link'
import {
  type FeedNotificationData,
  feedNotificationDataFromJson,
  readFeedNotificationData,
} from './feed_notification_data'

/** The link or push message that the user has tapped. Both are null after a normal start. */
export interface Launch {
  readonly link: AppLink | null
  readonly message: FeedNotificationData | null
}

export const emptyLaunch: Launch = { link: null, message: null }

const TIMEOUT_MS = 3000

export async function readLaunch(): Promise<Launch> {
  const read = <Value>(getValue: () => Promise<Value>) => attempt(() => withTimeout(TIMEOUT_MS, getValue()))
  const [url, message, payload] = await Promise.all([
    read(appLinks.initialLink),
    read(pushMessaging.initialMessage),
    read(localNotifications.initialPayload),
  ])
  return {
    link: url ? readAppLink(url) : null,
    message: message ? readFeedNotificationData(message) : payload ? feedNotificationDataFromJson(payload) : null,
  }
}
