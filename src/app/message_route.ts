import type { PushMessage } from '../platform/push_messaging'
import type { RouteRequest } from '../ui/navigation'

/** Who taps, as far as it matters where a message leads. */
export interface MessageReader {
  readonly isGuest: boolean
  readonly hasProfile: boolean
  readonly canUpgradePackage: boolean
}

/** The screen that a tapped message opens; null when it opens none of its own. */
export function routeOfMessage(message: PushMessage, reader: MessageReader): RouteRequest | null {
  if (!reader.isGuest && !reader.hasProfile) return { route: '/switch-profile', values: {} }
  const { type, path, productKey, postId, notificationId } = message
  if (type === 'REPORT') return { route: '/link', values: { path: `/report/${productKey}` } }
  if (type === 'NEWSFEED') {
    const id = typeof notificationId === 'string' && /^\d+$/.test(notificationId) ? Number(notificationId) : undefined
    return { route: '/feed', values: { id: typeof postId === 'string' ? postId : undefined, notificationId: id } }
  }
  if (type === 'NAVIGATE' && typeof path === 'string') return { route: '/link', values: { path } }
  if (type === 'UPGRADE_PACKAGE' && !reader.isGuest && reader.canUpgradePackage) {
    return { route: '/upgrade-package', values: {} }
  }
  return null
}

/** The web page that a tapped message opens outside the app. */
export function webPageOfMessage({ type, url }: PushMessage): string | null {
  return type === 'OPEN_BROWSER' && typeof url === 'string' && /^https?:/i.test(url) ? url : null
}
