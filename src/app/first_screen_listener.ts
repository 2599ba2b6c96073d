import type { AuthenticationBloc, AuthenticationStatus } from '../authentication/authentication_bloc'
import { initLogger } from '../core/console_log'
import { otherApps } from '../platform/other_apps'
import { AppConfig } from '../session/build_settings'
import { userRepository } from '../session/user_repository'
import { logError } from '../telemetry/error_log'
import { replaceAllWith, topPage } from '../ui/navigation'
import { chooseFirstScreen } from './first_screen'
import { type Launch, ordinaryLaunch } from './launch'

const log = initLogger('App')

/**
 * Shows the screen that fits whenever it changes who uses the app, or whether the servers work. What opened the
 * app counts for the first of these screens, and then never again.
 */
export function followAuthentication(bloc: AuthenticationBloc, reading: Promise<Launch>): () => void {
  let launch: Launch | undefined

  function showScreen(hasSignedOut = false): void {
    if (!launch) return // until then the splash stays
    const { status, serverStatus, user } = bloc.state
    log.info(`AuthenticationBloc: ${status}`)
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
    if (usesLaunch) launch = ordinaryLaunch
    // The stack begins with the splash, so it is there even before there is a stack.
    if (request.route === '/' && (topPage()?.route ?? '/') === '/') return
    replaceAllWith(request)
    if (webPage) otherApps.open(webPage).catch(logError)
  }

  void reading.then((found) => {
    launch = found
    showScreen()
  })
  return bloc.subscribe((before, now) => {
    if (before.status === now.status && before.serverStatus === now.serverStatus) return
    // Where somebody signs in, that screen leads on.
    const isSignIn = isSomebody(now.status) && before.status !== 'loading'
    if (!isSignIn) showScreen(isSomebody(before.status) && now.status === 'unauthenticated')
  })
}

function isSomebody(status: AuthenticationStatus): boolean {
  return status === 'authenticated' || status === 'public'
}
