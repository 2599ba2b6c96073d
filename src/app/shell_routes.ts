import type { ReactNode } from 'react'
import type { ServerStatus } from '../api/app/app_repository'
import { otherApps } from '../platform/other_apps'
import { DEFAULT_DASHBOARD_TAB_INDEX } from '../session/build_settings'
import type { DashboardTab } from '../state/dashboard_tabs'
import { storePage } from '../state/store_page'
import { logError } from '../telemetry/error_log'
import type { Routes } from '../ui/navigation/navigation'
import { convertArguments, type LoadScreen, routeTable } from '../ui/navigation/routes'

export interface DashboardPageDialogArguments {
  readonly title: string
  readonly message: string
}

export interface DashboardPageProperties {
  /** The tab, or its position in the tab bar. */
  readonly tab?: DashboardTab | number
  /** Checks the payment for the premium upgrade. Defaults to true. */
  readonly checkPaymentStatus?: boolean
  readonly dialogArguments?: DashboardPageDialogArguments
  /** If set, the menu scan opens with these arguments. */
  readonly opensVelmorScan?: Routes['/velmor-scan']
}

export interface WebviewScreenBottomActionArguments {
  /** A route of the app, or a URL that opens outside the app. */
  readonly route: string
  readonly label: string
}

export interface WebviewScreenProperties {
  /** Has no effect. The page always uses the language of the app. */
  readonly language?: string
  readonly url?: string
  readonly title?: string
  readonly bottomAction?: WebviewScreenBottomActionArguments
  /** Name of the screen to which the back button returns. */
  readonly popRoute?: string
  readonly widgetTitle?: ReactNode
}

declare module '../ui/navigation/navigation' {
  interface Routes {
    '/': object
    '/dashboard': DashboardPageProperties
    '/link': { readonly path?: string | null; readonly queryParameters?: Readonly<Record<string, string>> }
    '/webview': WebviewScreenProperties
    '/server_offline_page': { readonly serverStatus: ServerStatus }
    '/update-app': object
  }
}

export const webviewScreen: LoadScreen<WebviewScreenProperties> = () =>
  import('./webview_screen').then((file) => file.WebviewScreen)

export const shellRoutes = routeTable(null, {
  '/': { screenName: 'splash_screen', screen: () => import('./splash_page').then((file) => file.SplashPage) },
  '/dashboard': {
    screenName: 'dashboard_page',
    screen: () => import('./dashboard/dashboard_page').then((file) => file.DashboardPage),
    transition: 'fade',
    isHome: true,
    fromOutside: convertArguments(
      { reqIndex: 'int' },
      ({ reqIndex = DEFAULT_DASHBOARD_TAB_INDEX }: { reqIndex?: number }) => ({ tab: reqIndex }),
    ),
  },
  '/link': {
    screenName: 'deeplink_page',
    screen: () => import('./link/link_page').then((file) => file.LinkPage),
    fromOutside: { path: 'text' },
  },
  '/webview': {
    screenName: ({ url = '' }) => `webview_page/${url}`,
    screen: webviewScreen,
    fromOutside: { language: 'text', url: 'text', title: 'text', popRoute: 'text' },
  },
  '/server_offline_page': {
    screenName: 'server_offline_page',
    screen: () => import('./server_offline_page').then((file) => file.ServerOfflinePage),
    fromOutside: 'never',
  },
  '/update-app': { run: () => void otherApps.open(storePage()).catch(logError) },
})
