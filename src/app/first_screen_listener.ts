import { AppLoaded, type AuthenticationBloc, type AuthenticationStatus } from '../authentication/authentication_bloc'
import { initLogger } from '../core/console_log'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { launchUrl } from '../state/launch_url'
import { askAgain } from '../ui/navigation/asked_again'
import { isInFront, type RouteRequest, replaceAllWith, topPage } from '../ui/navigation/navigation'
import { chooseFirstScreen } from './first_screen'
import { type Launch, ordinaryLaunch } from './launch'
import { screenOfLaterLink } from './link_route'
import { recordOpening, targetOfMessage } from './message_route'

/** iOS can tell twice of the link that opens the app. */
const ECHO = 2000

const log = initLogger('App')

export interface Screens {
  /** Leads where a link or a message leads that comes later. */
  readonly follow: (arrival: Launch) => void
  readonly stop: () => void
}

/**
 * Shows the screen that fits whenever it changes who uses the app, or whether the servers work. What opened the
 * app counts for the first of these screens, and then never again.
 */
export function followAuthentication(bloc: AuthenticationBloc, reading: Promise<Launch>): Screens {
  let isLaunchKnown = false
  /** Waits until it is known who uses the app. */
  let waiting: Launch | undefined
  let lastLink = { url: '', time: 0 }

  function showScreen(hasSignedOut = false): void {
    if (!isLaunchKnown) return // until then the splash stays
    const { status, serverStatus, user } = bloc.state
    log.info(`AuthenticationBloc: ${status}`)
    const launch = waiting ?? ordinaryLaunch
    const { usesLaunch, webPage, ...request } = chooseFirstScreen({
      status,
      serverStatus,
      isCare: AppConfig.isCare,
      hasProfile: Boolean(user?.profileId),
      hasKit: userRepository.kitId !== null,
      canUpgradePackage: userRepository.canUpgradePackage,
      hasSignedOut,
      ...launch,
    })
    if (usesLaunch) waiting = undefined
    // The stack begins with the splash, so it is there even before there is a stack.
    if (request.route === '/' && (topPage()?.route ?? '/') === '/') return
    replaceAllWith(request)
    if (webPage) void launchUrl(webPage)
    if (usesLaunch && launch.message && isSomebody(status)) recordOpening(launch.message)
  }

  function isEcho({ link }: Launch): boolean {
    if (link?.url === lastLink.url && Date.now() - lastLink.time < ECHO) return true
    if (link) lastLink = { url: link.url, time: Date.now() }
    return false
  }

  function follow(arrival: Launch): void {
    if (isEcho(arrival)) return
    const { status, serverStatus } = bloc.state
    if (!isLaunchKnown || serverStatus !== 'NORMAL' || status === 'unknown' || status === 'loading') {
      waiting = arrival
      return
    }
    if (status === 'unauthenticated' && userRepository.getToken() !== null) {
      // The start has failed, but the phone still knows its user. Now it may go better.
      waiting = arrival
      bloc.add(new AppLoaded())
      return
    }
    const { token, isGuest, profileId, canUpgradePackage } = userRepository
    const reader = { isMember: token !== null, isGuest, hasProfile: profileId !== null, canUpgradePackage }
    const { link, message } = arrival
    const isSignedOut = !reader.isMember && !isGuest
    if (link) leadTo(screenOfLaterLink(link, { ...reader, isCare: AppConfig.isCare }))
    else if (isSignedOut) leadTo({ route: '/login', values: {} })
    if (!message || isSignedOut) return
    const target = targetOfMessage(message, reader)
    if (target.screen) replaceAllWith(target.screen)
    if (target.webPage) void launchUrl(target.webPage)
    recordOpening(message)
  }

  void reading.then((found) => {
    isLaunchKnown = true
    if (!isEcho(found)) waiting ??= found
    showScreen()
  })
  const stop = bloc.subscribe((before, now) => {
    if (before.status === now.status && before.serverStatus === now.serverStatus) return
    // Where somebody signs in, that screen leads on.
    const isSignIn = isSomebody(now.status) && before.status !== 'loading'
    if (!isSignIn) showScreen(isSomebody(before.status) && now.status === 'unauthenticated')
  })
  return { follow, stop }
}

/** Whoever taps a link again has no patience: what it does, or what was typed there, must not begin anew. */
function leadTo(screen: RouteRequest | null): void {
  if (!screen) return
  if (isInFront(screen) && topPage()?.route !== '/dashboard') askAgain()
  else replaceAllWith(screen)
}

function isSomebody(status: AuthenticationStatus): boolean {
  return status === 'authenticated' || status === 'public'
}
