import { initLogger } from '../core/console_log'
import { accountCareRoutes, accountRoutes } from '../features/account/routes'
import { careOnlyRoutes, careRoutes } from '../features/care/routes'
import { dnaCareRoutes, dnaRoutes } from '../features/dna/routes'
import { feedRoutes } from '../features/feed/routes'
import { menuScanRoutes } from '../features/menu_scan/routes'
import { notificationsRoutes } from '../features/notifications/routes'
import { onboardingRoutes } from '../features/onboarding/routes'
import { profileCareRoutes, profileRoutes } from '../features/profile/routes'
import { rewardsRoutes } from '../features/rewards/routes'
import { shopRoutes } from '../features/shop/routes'
import { build } from '../session/build_settings'
import type { Page, PageLookup, RouteName } from '../ui/navigation/navigation'
import { type AnyRoute, pageOfRoute } from '../ui/navigation/routes'
import { shellRoutes } from './shell_routes'
import { careWebPageRoutes, webPageRoutes } from './web_page_routes'

const log = initLogger('Routes')

export const mainTable = {
  ...shellRoutes,
  ...webPageRoutes,
  ...accountRoutes,
  ...onboardingRoutes,
  ...dnaRoutes,
  ...profileRoutes,
  ...careRoutes,
  ...shopRoutes,
  ...feedRoutes,
  ...rewardsRoutes,
  ...notificationsRoutes,
  ...menuScanRoutes,
}
export const careTable = {
  ...careWebPageRoutes,
  ...accountCareRoutes,
  ...dnaCareRoutes,
  ...profileCareRoutes,
  ...careOnlyRoutes,
}

/** Both apps, DNA and Care, support all routes. */
const routes: Readonly<Record<RouteName, AnyRoute>> = { ...mainTable, ...careTable }

export const lookUpPage: PageLookup = (name, values, from) => {
  const route = isRoute(name) ? routes[name] : undefined
  if (!route) {
    log.warning(`Unknown route: ${firstSegment(name)}`)
    return errorPage(isReportedToAnalytics(name) ? 'error_page' : null)
  }
  log.info(`${name}, arguments: ${Object.keys(values ?? {}).join(', ') || 'none'}`)

  if (!('run' in route)) {
    const redirectTarget = route.redirect?.()
    if (redirectTarget) return lookUpPage(redirectTarget, undefined, 'app')
    if (!values && route.ifArgumentsMissing === 'error page') return errorPage(null)
    if (!values && route.ifArgumentsMissing === 'fails') throw new Error(`${name} can't open: arguments is null`)
  }
  return pageOfRoute(name, route, values, from)
}

const isRoute = (name: string): name is RouteName => Object.hasOwn(routes, name)

function isReportedToAnalytics(name: string): boolean {
  return name.startsWith(`${build().BASE_URL}/`) && /verify-account|home/.test(name)
}

/** Only log this part of a route. Other parts can contain a secret code. */
const firstSegment = (name: string): string => /^\/?[^/?#]*/.exec(name)?.[0] ?? ''

function errorPage(screenName: string | null): Page {
  const load = () => import('./error_page').then((file) => file.ErrorPage)
  return { route: 'error', screenName, transition: 'standard', load, values: {} }
}
