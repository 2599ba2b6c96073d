import { withinTime } from '../core/wait'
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

/** What opened the app. It steers the first screen once. */
export interface Launch {
  readonly link: AppLink | null
  readonly message: FeedNotificationData | null
}

export const ordinaryLaunch: Launch = { link: null, message: null }

/** How long the phone may take to say what opened the app. */
const PATIENCE = 3000

export async function readLaunch(): Promise<Launch> {
  const ask = <Answer>(question: () => Promise<Answer>) => attempt(() => withinTime(PATIENCE, question()))
  const [url, message, payload] = await Promise.all([
    ask(appLinks.initialLink),
    ask(pushMessaging.initialMessage),
    ask(localNotifications.initialPayload),
  ])
  return {
    link: url ? readAppLink(url) : null,
    message: message ? readFeedNotificationData(message) : payload ? feedNotificationDataFromJson(payload) : null,
  }
}
