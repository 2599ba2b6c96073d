import i18next from 'i18next'
import type { AuthenticationBloc } from '../authentication/authentication_bloc'
import { initLogger } from '../core/console_log'
import { withinTime } from '../core/wait'
import { appLinks } from '../platform/app_links'
import { localNotifications } from '../platform/local_notifications'
import { type ArrivedMessage, pushMessaging } from '../platform/push_messaging'
import { absoluteAddress } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { notificationSummaryBloc } from '../state/notification_summary_bloc'
import { analyticsRepository } from '../telemetry/analytics_repository'
import { logError } from '../telemetry/error_log'
import { readAppLink } from './app_link'
import {
  feedNotificationDataFromJson,
  feedNotificationDataToJson,
  readFeedNotificationData,
} from './feed_notification_data'
import type { Launch } from './launch'

/** How long a message waits for its picture. */
const PATIENCE = 3000

const log = initLogger('App')

/** Hands over the links and messages that are tapped while the app runs, and shows the messages that arrive. */
export function followArrivals(bloc: AuthenticationBloc, follow: (arrival: Launch) => void): () => void {
  const openMessage = (message: Launch['message']) => follow({ link: null, message })
  const stops = [
    appLinks.onLink((url) => {
      const link = readAppLink(url)
      if (link) follow({ link, message: null })
    }),
    pushMessaging.onOpened((data) => openMessage(readFeedNotificationData(data))),
    localNotifications.onTapped((payload) => openMessage(feedNotificationDataFromJson(payload))),
    pushMessaging.onMessage((message) => {
      notificationSummaryBloc().getNotificationSummary()
      showMessage(message).catch(logError)
    }),
    // Somebody else has other messages.
    bloc.subscribe((before, now) => {
      const isSomebodyElse = before.status !== now.status || before.user?.memberId !== now.user?.memberId
      if (isSomebodyElse && now.status !== 'loading') notificationSummaryBloc().getNotificationSummary()
    }),
    onMemberLeft(() => {
      localNotifications.removeAll().catch(logError)
      void analyticsRepository.forgetMember()
    }),
  ]
  pushMessaging.requestPermission().catch(logError)
  return () => {
    for (const stop of stops) stop()
  }
}

/** However it comes about: by a log-out, the end of the session, or because another member signs in. */
function onMemberLeft(clearUp: () => void): () => void {
  let { memberId } = userRepository
  return userRepository.onChange(() => {
    const before = memberId
    memberId = userRepository.memberId
    if (before !== null && before !== memberId) clearUp()
  })
}

/** While the app is open, the system leaves it to the app to show what the operator sends. */
async function showMessage({ title, body, data }: ArrivedMessage): Promise<void> {
  const message = readFeedNotificationData(data)
  const notification = {
    id: message.id ?? '1',
    title: title ?? message.blogTitle ?? message.productTitle ?? i18next.t('push.newMessage'),
    body,
    payload: feedNotificationDataToJson(message),
  }
  const image = message.image && absoluteAddress(message.image)
  if (image) {
    try {
      const picture = await withinTime(PATIENCE, localNotifications.fetchPicture(image, notification.id))
      return await localNotifications.sendNotification({ ...notification, picture })
    } catch (error) {
      log.warning(`The message goes without its picture: ${error}`)
    }
  }
  await localNotifications.sendNotification(notification)
}
