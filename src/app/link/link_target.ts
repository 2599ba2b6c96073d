import type { DashboardTab } from '../../state/dashboard_tabs'
import type { RouteRequest } from '../../ui/navigation/navigation'

export type LinkTarget = RouteRequest

/** Thrown if a link is invalid, has expired, or is not for this user. The message is only for the log. */
export class LinkError extends Error {}

export function dashboard(tab: DashboardTab | number): RouteRequest {
  return { route: '/dashboard', values: { tab } }
}

export function shopWithError(title: string, message: string): RouteRequest {
  return { route: '/dashboard', values: { tab: 'marketplace', dialogArguments: { title, message } } }
}
