import { NotificationRepository } from '../api/notifications/notification_repository'
import { parseWholeNumber } from '../core/number_format'
import { absoluteAddress } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'
import type { RouteRequest } from '../ui/navigation/navigation'
import type { FeedNotificationData } from './feed_notification_data'

export interface MessageUser {
  readonly isGuest: boolean
  readonly hasProfile: boolean
  readonly canUpgradePackage: boolean
}

export interface MessageTarget {
  readonly screen?: RouteRequest
  readonly externalUrl?: string
}

export function targetOfMessage(message: FeedNotificationData, user: MessageUser): MessageTarget {
  const { isGuest, hasProfile, canUpgradePackage } = user
  if (!isGuest && !hasProfile) return { screen: { route: '/switch-profile', values: {} } }
  const fallback: MessageTarget = isGuest ? {} : { screen: { route: '/dashboard', values: { tab: 'feed' } } }
  const { type, path, productKey, postId, notificationId, url } = message
  const externalUrl = url && absoluteAddress(url)
  switch (type) {
    case 'REPORT':
      return productKey ? linkPage(`/report/${encodeURIComponent(productKey)}`) : fallback
    case 'NAVIGATE':
      return path ? linkPage(path) : fallback
    case 'NEWSFEED':
      if (!postId) return fallback
      return { screen: { route: '/feed', values: { id: postId, notificationId: parseWholeNumber(notificationId) } } }
    case 'UPGRADE_PACKAGE':
      return !isGuest && canUpgradePackage ? { screen: { route: '/upgrade-package', values: {} } } : fallback
    case 'OPEN_BROWSER':
      return externalUrl ? { ...fallback, externalUrl } : fallback
    case null:
      return fallback
  }
}

export function recordOpening(message: FeedNotificationData): void {
  const notificationId = parseWholeNumber(message.notificationId)
  if (notificationId === null) return
  new NotificationRepository().logPushNotification(notificationId, userRepository.profileId).catch(logError)
}

const linkPage = (path: string): MessageTarget => ({ screen: { route: '/link', values: { path } } })
