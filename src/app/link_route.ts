import type { RouteRequest } from '../ui/navigation/navigation'
import type { AppLink } from './app_link'

/** If the user is signed out, `isMember` and `isGuest` are both false. */
export interface LinkUser {
  readonly isMember: boolean
  readonly isGuest: boolean
  readonly hasProfile: boolean
  readonly isCare: boolean
}

/** Returns null if the app should show its normal first screen. */
export function screenOfLaunchLink(link: AppLink, user: LinkUser): RouteRequest | null {
  const { isMember, isGuest, hasProfile } = user
  const [topic] = link.segments
  const screen = screenForAllUsers(link, user)
  if (screen) return screen
  if (isMember && !hasProfile) return { route: '/switch-profile', values: {} }
  if (!isMember && topic === 'login') return login
  if (!isMember && topic === 'register') return { route: '/register', values: {} }
  if (!isMember && !isGuest) return null
  return topic === 'home' ? home : linkPage(link)
}

/** Called while the app is running. Returns null if the app should stay on the current screen. */
export function screenOfTappedLink(link: AppLink, user: LinkUser): RouteRequest | null {
  const { isMember, isGuest, hasProfile } = user
  const [topic = '', detail] = link.segments
  const screen = screenForAllUsers(link, user)
  if (screen) return screen
  if (isMember && !hasProfile) return { route: '/switch-profile', values: {} }
  if (isMember && topic === 'upgrade-now') return null
  if (isMember && ['home', 'login', 'register'].includes(topic)) return home
  if (isGuest && topic === 'home') return home
  if (!isMember && topic === 'register') return { route: '/register', values: {} }
  if (!isMember && ['login', 'upgrade-now'].includes(topic)) return login
  if (isMember || isGuest) return linkPage(link)
  const isProduct = topic === 'marketplace' && detail?.startsWith('product')
  // Other links must not close the form of a user who is signing up.
  return topic === 'home' || isProduct ? login : null
}

function screenForAllUsers(link: AppLink, { isCare }: LinkUser): RouteRequest | null {
  const [topic, ...others] = link.segments
  switch (topic) {
    case 'verify-account':
      return { route: '/confirm-email', values: { uri: link.url } }
    case 'forgot-password':
      return { route: '/forgot-password', values: {} }
    case 'reset-password':
      return { route: '/reset-password', values: { token: others.at(-1) ?? '' } }
    case 'coupon-scan':
      return linkPage(link)
    case 'care-register':
      return isCare ? linkPage(link) : null
    default:
      return null
  }
}

const login: RouteRequest = { route: '/login', values: {} }
const home: RouteRequest = { route: '/dashboard', values: { tab: 'feed' } }

function linkPage({ path, queryParameters }: AppLink): RouteRequest {
  return { route: '/link', values: { path, queryParameters } }
}
