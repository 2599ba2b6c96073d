import type { RouteRequest } from '../ui/navigation/navigation'
import type { AppLink } from './app_link'

/** Whoever taps a link. Somebody who is neither has signed out, or is new. */
export interface LinkReader {
  readonly isMember: boolean
  readonly isGuest: boolean
  readonly hasProfile: boolean
  readonly isCare: boolean
}

/** Where a link leads that opens the app; null when the app begins as ever. */
export function screenOfFirstLink(link: AppLink, reader: LinkReader): RouteRequest | null {
  const { isMember, isGuest, hasProfile } = reader
  const [topic] = link.segments
  const screen = screenForEverybody(link, reader)
  if (screen) return screen
  if (isMember && !hasProfile) return { route: '/switch-profile', values: {} }
  if (!isMember && topic === 'login') return { route: '/login', values: {} }
  if (!isMember && topic === 'register') return { route: '/register', values: {} }
  if (!isMember && !isGuest) return null
  return topic === 'home' ? home : landing(link)
}

/** Where a link leads that is tapped while the app runs; null leaves the user where they are. */
export function screenOfLaterLink(link: AppLink, reader: LinkReader): RouteRequest | null {
  const { isMember, isGuest, hasProfile } = reader
  const [topic = ''] = link.segments
  const screen = screenForEverybody(link, reader)
  if (screen) return screen
  if (isMember && !hasProfile) return { route: '/switch-profile', values: {} }
  if (isMember && topic === 'upgrade-now') return null
  if (isMember && ['home', 'login', 'register'].includes(topic)) return home
  if (isGuest && topic === 'home') return home
  if (!isMember && topic === 'register') return { route: '/register', values: {} }
  if (!isMember && !isGuest && !topic) return null
  const needsMember = ['login', 'upgrade-now'].includes(topic)
  return isMember || (isGuest && !needsMember) ? landing(link) : { route: '/login', values: {} }
}

/** Pages that need no session, or see to it themselves. */
function screenForEverybody(link: AppLink, { isCare }: LinkReader): RouteRequest | null {
  const [topic, ...others] = link.segments
  switch (topic) {
    case 'verify-account':
      return { route: '/confirm-email', values: { uri: link.url } }
    case 'forgot-password':
      return { route: '/forgot-password', values: {} }
    case 'reset-password':
      return { route: '/reset-password', values: { token: others.at(-1) ?? '' } }
    case 'coupon-scan':
      return landing(link)
    case 'care-register':
      return isCare ? landing(link) : null
    default:
      return null
  }
}

const home: RouteRequest = { route: '/dashboard', values: { tab: 'feed' } }

function landing({ path, queryParameters }: AppLink): RouteRequest {
  return { route: '/link', values: { path, queryParameters } }
}
