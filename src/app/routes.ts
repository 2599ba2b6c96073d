import { initLogger } from '../core/console_log'
import { accountRoutes } from '../features/account/routes'
import { build } from '../session/build_settings'
import type { Page, PageLookup } from '../ui/navigation'
import { type AnyRoute, pageOfRoute } from '../ui/routes'
import { ErrorPage } from './error_page'

const log = initLogger('Routes')

/** Both flavours reach all routes; the second table holds the pages that only Care needs. */
export const mainRoutes: Readonly<Record<string, AnyRoute>> = { ...accountRoutes }
export const careRoutes: Readonly<Record<string, AnyRoute>> = {}

/** These two show the error page when nothing is passed. */
const neverEmpty = new Set(['/marketplace/coupon-apply', '/marketplace/checkout/discount-code'])

/** Finds the page of a route name: one of ours, or the error page. */
export const lookUpPage: PageLookup = (name, values, from) => {
  log.info(`${name}, arguments: ${Object.keys(values ?? {}).join(', ') || 'none'}`)
  if (isWebAddress(name)) return errorPage('error_page')
  const route = ownEntry(mainRoutes, name) ?? ownEntry(careRoutes, name)
  if (!route || (!values && neverEmpty.has(name))) return errorPage(null)
  const instead = 'run' in route ? undefined : route.insteadNow?.()
  return instead ? lookUpPage(instead, undefined, 'app') : pageOfRoute(name, route, values, from)
}

/** Addresses of the member site that only links understand. */
function isWebAddress(name: string): boolean {
  return name.startsWith(`${build().BASE_URL}/`) && /verify-account|home/.test(name)
}

function ownEntry(table: Readonly<Record<string, AnyRoute>>, name: string): AnyRoute | undefined {
  return Object.hasOwn(table, name) ? table[name] : undefined
}

function errorPage(screenName: string | null): Page {
  return { route: 'error', screenName, transition: 'standard', load: async () => ErrorPage, values: {} }
}
