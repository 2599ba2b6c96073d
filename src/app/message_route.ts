import type { PushMessage } from '../platform/push_messaging'
import type { RouteRequest } from '../ui/navigation'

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
export function targetOfMessage(message: PushMessage, reader: MessageReader): MessageTarget {
  const { isGuest, hasProfile, canUpgradePackage } = reader
  if (!isGuest && !hasProfile) return { screen: { route: '/switch-profile', values: {} } }
  const noneOfItsOwn: MessageTarget = isGuest ? {} : { screen: { route: '/dashboard', values: { reqIndex: 0 } } }
  const { type, path, productKey, postId, notificationId, url } = textsOf(message)
  switch (type?.toUpperCase()) {
    case 'REPORT':
      return productKey ? follow(`/report/${encodeURIComponent(productKey)}`) : noneOfItsOwn
    case 'NAVIGATE':
      return path ? follow(path) : noneOfItsOwn
    case 'NEWSFEED':
      return { screen: { route: '/feed', values: { id: postId, notificationId: wholeNumber(notificationId) } } }
    case 'UPGRADE_PACKAGE':
      return !isGuest && canUpgradePackage ? { screen: { route: '/upgrade-package', values: {} } } : noneOfItsOwn
    case 'OPEN_BROWSER':
      return url && /^https?:/i.test(url) ? { ...noneOfItsOwn, webPage: url } : noneOfItsOwn
    default:
      return noneOfItsOwn
  }
}

const follow = (path: string): MessageTarget => ({ screen: { route: '/link', values: { path } } })

const wholeNumber = (text = ''): number | undefined => (/^\d+$/.test(text) ? Number(text) : undefined)

function textsOf(message: PushMessage): Readonly<Record<string, string>> {
  const isText = (entry: [string, unknown]): entry is [string, string] => typeof entry[1] === 'string'
  return Object.fromEntries(Object.entries(message).filter(isText))
}
