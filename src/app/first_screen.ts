import type { ServerStatus } from '../api/app/app_repository'
import type { AuthenticationStatus } from '../authentication/authentication_bloc'
import { mainTab } from '../state/dashboard_tabs'
import type { RouteRequest } from '../ui/navigation/navigation'
import type { AppLink } from './app_link'
import type { FeedNotificationData } from './feed_notification_data'
import { screenOfLaunchLink } from './link_route'
import { type MessageTarget, targetOfMessage } from './message_route'

export interface StartConditions {
  readonly status: AuthenticationStatus
  readonly serverStatus: ServerStatus
  readonly isCare: boolean
  readonly hasProfile: boolean
  readonly hasKit: boolean
  readonly canUpgradePackage: boolean
  readonly hasSignedOut?: boolean
  /** The link or push message that opened the app. Both are null after a normal start. */
  readonly link: AppLink | null
  readonly message: FeedNotificationData | null
}

export type FirstScreen = RouteRequest & {
  readonly isLaunchHandled: boolean
  readonly externalUrl?: string
}

export function chooseFirstScreen(situation: StartConditions): FirstScreen {
  const { status, serverStatus, isCare, hasProfile, link, message } = situation
  if (serverStatus !== 'NORMAL') {
    return { route: '/server_offline_page', values: { serverStatus }, isLaunchHandled: false }
  }
  if (status === 'unknown' || status === 'loading') return { route: '/', values: {}, isLaunchHandled: false }
  const user = { isMember: status === 'authenticated', isGuest: status === 'public', hasProfile, isCare }
  const screen = link && screenOfLaunchLink(link, user)
  if (screen) return { ...screen, isLaunchHandled: true }
  const target = message ? targetAtStart(message, situation) : {}
  return { ...(target.screen ?? defaultScreen(situation)), externalUrl: target.externalUrl, isLaunchHandled: true }
}

function targetAtStart(
  message: FeedNotificationData,
  { status, hasProfile, canUpgradePackage }: StartConditions,
): MessageTarget {
  if (status !== 'authenticated' && status !== 'public') return {}
  return targetOfMessage(message, { isGuest: status === 'public', hasProfile, canUpgradePackage })
}

function defaultScreen({ status, isCare, hasProfile, hasKit, hasSignedOut }: StartConditions): RouteRequest {
  switch (status) {
    case 'authenticated':
      if (!hasProfile) return { route: '/switch-profile', values: {} }
      return { route: '/dashboard', values: { tab: hasKit ? 'feed' : mainTab() } }
    case 'public':
      return { route: '/dashboard', values: { tab: mainTab() } }
    case 'verify':
      return { route: '/confirm-email', values: {} }
    case 'unknown':
    case 'loading':
    case 'unauthenticated':
      if (hasSignedOut) return { route: isCare ? '/care/quiz-start' : '/dna-on-boarding-page', values: {} }
      return { route: '/dna-pre-onboarding-page', values: {} }
  }
}
