import type { DashboardTab } from '../../state/dashboard_tabs'
import type { RouteRequest } from '../../ui/navigation/navigation'

/** The screen to which a link leads. */
export type LinkTarget = RouteRequest

/** A link that leads nowhere, since it is wrong, too old, or not for this user. The log says why. */
export class LinkError extends Error {}

export function dashboard(tab: DashboardTab): RouteRequest {
  return { route: '/dashboard', values: { tab } }
}

/** The shop, which says why it can't do what the link asks for. */
export function refusalOfShop(title: string, message: string): RouteRequest {
  return { route: '/dashboard', values: { tab: 'marketplace', dialogArguments: { title, message } } }
}
