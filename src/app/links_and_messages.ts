import i18next from 'i18next'
import type { AuthenticationBloc } from '../authentication/authentication_bloc'
import { initLogger } from '../core/console_log'
import { withTimeout } from '../core/wait'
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

const PICTURE_TIMEOUT_MS = 3000

const log = initLogger('App')

export function listenToLinksAndMessages(bloc: AuthenticationBloc, open: (launch: Launch) => void): () => void {
  const openMessage = (message: Launch['message']) => open({ link: null, message })
  const stops = [
    appLinks.onLink((url) => {
      const link = readAppLink(url)
      if (link) open({ link, message: null })
    }),
    pushMessaging.onOpened((data) => openMessage(readFeedNotificationData(data))),
    localNotifications.onTapped((payload) => openMessage(feedNotificationDataFromJson(payload))),
    pushMessaging.onMessage((message) => {
      notificationSummaryBloc().getNotificationSummary()
      showMessage(message).catch(logError)
    }),
    bloc.subscribe((before, now) => {
      const isOtherUser = before.status !== now.status || before.user?.memberId !== now.user?.memberId
      if (isOtherUser && now.status !== 'loading') notificationSummaryBloc().getNotificationSummary()
    }),
    onMemberSignedOut(() => {
      localNotifications.removeAll().catch(logError)
      void analyticsRepository.clearUser()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

function onMemberSignedOut(cleanUp: () => void): () => void {
  let { memberId } = userRepository
  return userRepository.onChange(() => {
    const before = memberId
    memberId = userRepository.memberId
    if (before !== null && before !== memberId) cleanUp()
  })
}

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
      const picture = await withTimeout(PICTURE_TIMEOUT_MS, localNotifications.fetchPicture(image, notification.id))
      return await localNotifications.sendNotification({ ...notification, picture })
    } catch (error) {
      log.warning(`Showing the message without its picture: ${error}`)
    }
  }
  await localNotifications.sendNotification(notification)
}
