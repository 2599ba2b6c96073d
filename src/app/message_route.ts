import { NotificationRepository } from '../api/notifications/notification_repository'
import { wholeNumberOf } from '../core/number_format'
import { absoluteAddress } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'
import type { RouteRequest } from '../ui/navigation/navigation'
import type { FeedNotificationData } from './feed_notification_data'

/** What decides, on the user's side, where a message leads. */
export interface MessageReader {
  readonly isGuest: boolean
  readonly hasProfile: boolean
  readonly canUpgradePackage: boolean
}

export interface MessageTarget {
  readonly screen?: RouteRequest
  /** Opens outside the app. */
  readonly webPage?: string
}

/** What a tapped message opens. For a member that is always a screen, too; a guest may stay where they are. */
export function targetOfMessage(message: FeedNotificationData, reader: MessageReader): MessageTarget {
  const { isGuest, hasProfile, canUpgradePackage } = reader
  if (!isGuest && !hasProfile) return { screen: { route: '/switch-profile', values: {} } }
  const noneOfItsOwn: MessageTarget = isGuest ? {} : { screen: { route: '/dashboard', values: { tab: 'feed' } } }
  const { type, path, productKey, postId, notificationId, url } = message
  const webPage = url && absoluteAddress(url)
  switch (type) {
    case 'REPORT':
      return productKey ? follow(`/report/${encodeURIComponent(productKey)}`) : noneOfItsOwn
    case 'NAVIGATE':
      return path ? follow(path) : noneOfItsOwn
    case 'NEWSFEED':
      if (!postId) return noneOfItsOwn
      return { screen: { route: '/feed', values: { id: postId, notificationId: wholeNumberOf(notificationId) } } }
    case 'UPGRADE_PACKAGE':
      return !isGuest && canUpgradePackage ? { screen: { route: '/upgrade-package', values: {} } } : noneOfItsOwn
    case 'OPEN_BROWSER':
      return webPage && /^https?:/i.test(webPage) ? { ...noneOfItsOwn, webPage } : noneOfItsOwn
    default:
      return noneOfItsOwn
  }
}

/** Tells the server that somebody has opened the message. Where it leads does not wait for that. */
export function recordOpening(message: FeedNotificationData): void {
  const notificationId = wholeNumberOf(message.notificationId)
  if (notificationId === null) return
  new NotificationRepository().logPushNotification(notificationId, userRepository.profileId).catch(logError)
}

const follow = (path: string): MessageTarget => ({ screen: { route: '/link', values: { path } } })
