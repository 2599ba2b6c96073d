import { AppLoaded, type AuthenticationBloc, type AuthenticationStatus } from '../authentication/authentication_bloc'
import { initLogger } from '../core/console_log'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { launchUrl } from '../state/launch_url'
import { notifyLinkOpenedAgain } from '../ui/navigation/link_opened_again'
import { isInFront, type RouteRequest, replaceAllWith, topPage } from '../ui/navigation/navigation'
import { chooseFirstScreen } from './first_screen'
import { emptyLaunch, type Launch } from './launch'
import { screenOfTappedLink } from './link_route'
import { recordOpening, targetOfMessage } from './message_route'

/** iOS may report the same link twice. The second report within this time is ignored. */
const DUPLICATE_MS = 2000

const log = initLogger('App')

export interface Screens {
  readonly open: (launch: Launch) => void
  readonly stop: () => void
}

/** Opens the next screen after start-up, after a sign-out, and when the server goes offline or online. */
export function listenToAuthentication(bloc: AuthenticationBloc, initialLaunch: Promise<Launch>): Screens {
  let isLaunchKnown = false
  let pendingLaunch: Launch | undefined
  let lastLink = { url: '', time: 0 }

  function showScreen(hasSignedOut = false): void {
    if (!isLaunchKnown) return
    const { status, serverStatus, user } = bloc.state
    log.info(`AuthenticationBloc: ${status}`)
    const launch = pendingLaunch ?? emptyLaunch
    const { isLaunchHandled, externalUrl, ...request } = chooseFirstScreen({
      status,
      serverStatus,
      isCare: AppConfig.isCare,
      hasProfile: Boolean(user?.profileId),
      hasKit: userRepository.kitId !== null,
      canUpgradePackage: userRepository.canUpgradePackage,
      hasSignedOut,
      ...launch,
    })
    if (isLaunchHandled) pendingLaunch = undefined
    const isSplashOpen = (topPage()?.route ?? '/') === '/'
    if (request.route === '/' && isSplashOpen) return
    replaceAllWith(request)
    if (externalUrl) void launchUrl(externalUrl)
    if (isLaunchHandled && launch.message && hasSession(status)) recordOpening(launch.message)
  }

  function isDuplicate({ link }: Launch): boolean {
    if (link?.url === lastLink.url && Date.now() - lastLink.time < DUPLICATE_MS) return true
    if (link) lastLink = { url: link.url, time: Date.now() }
    return false
  }

  function open(launch: Launch): void {
    if (isDuplicate(launch)) return
    const { status, serverStatus } = bloc.state
    if (!isLaunchKnown || serverStatus !== 'NORMAL' || status === 'unknown' || status === 'loading') {
      pendingLaunch = launch
      return
    }
    if (status === 'unauthenticated' && userRepository.getToken() !== null) {
      // Repeat the failed start-up before opening the link or message.
      pendingLaunch = launch
      bloc.add(new AppLoaded())
      return
    }
    const { token, isGuest, profileId, canUpgradePackage } = userRepository
    const user = { isMember: token !== null, isGuest, hasProfile: profileId !== null, canUpgradePackage }
    const { link, message } = launch
    const isSignedOut = !user.isMember && !isGuest
    if (link) openScreen(screenOfTappedLink(link, { ...user, isCare: AppConfig.isCare }))
    else if (isSignedOut) openScreen({ route: '/login', values: {} })
    if (!message || isSignedOut) return
    const target = targetOfMessage(message, user)
    if (target.screen) replaceAllWith(target.screen)
    if (target.externalUrl) void launchUrl(target.externalUrl)
    recordOpening(message)
  }

  void initialLaunch.then((launch) => {
    isLaunchKnown = true
    if (!isDuplicate(launch)) pendingLaunch ??= launch
    showScreen()
  })
  const stop = bloc.subscribe((before, now) => {
    if (before.status === now.status && before.serverStatus === now.serverStatus) return
    // The login page opens the next screen itself.
    const isSignIn = hasSession(now.status) && before.status !== 'loading'
    if (!isSignIn && !now.keepsPages) showScreen(hasSession(before.status) && now.status === 'unauthenticated')
  })
  return { open, stop }
}

/** If the screen is already in front, it stays open and retries a failed request. */
function openScreen(screen: RouteRequest | null): void {
  if (!screen) return
  if (isInFront(screen) && topPage()?.route !== '/dashboard') notifyLinkOpenedAgain()
  else replaceAllWith(screen)
}

function hasSession(status: AuthenticationStatus): boolean {
  return status === 'authenticated' || status === 'public'
}
