import type { ReactNode } from 'react'
import type { ServerStatus } from '../api/app/app_repository'
import { otherApps } from '../platform/other_apps'
import { type DashboardTab, tabOfIndex } from '../state/dashboard_tabs'
import { storePage } from '../state/store_page'
import { logError } from '../telemetry/error_log'
import type { Routes } from '../ui/navigation/navigation'
import { type LoadScreen, routeTable, sentAs } from '../ui/navigation/routes'

/** A message that the dashboard begins with: why a link could not do its work. */
export interface DashboardPageDialogArguments {
  readonly title: string
  readonly message: string
}

/** What the dashboard begins with. */
export interface DashboardPageProperties {
  /** The first one, unless another is named. */
  readonly tab?: DashboardTab
  /** Asks whether the payment for the premium upgrade has gone through; true unless said otherwise. */
  readonly checkPaymentStatus?: boolean
  readonly dialogArguments?: DashboardPageDialogArguments
  /** Opens the scan of menus in this way, once the member has agreed to its terms. */
  readonly opensVelmorScan?: Routes['/velmor-scan']
}

/** A button below a web page. */
export interface WebviewScreenBottomActionArguments {
  /** A route of the app, or the address of a page outside. */
  readonly route: string
  readonly label: string
}

/** What the web view shows. */
export interface WebviewScreenProperties {
  /** Such as "zh". Ignored: the page uses the language of the app. */
  readonly language?: string
  readonly url?: string
  readonly title?: string
  readonly bottomAction?: WebviewScreenBottomActionArguments
  /** The screen to which the back button returns. */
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

/** The screens that hold the others together. Their texts are those of the app itself. */
export const shellRoutes = routeTable(null, {
  '/': { screenName: 'splash_screen', screen: () => import('./splash_page').then((file) => file.SplashPage) },
  '/dashboard': {
    screenName: 'dashboard_page',
    screen: () => import('./dashboard/dashboard_page').then((file) => file.DashboardPage),
    transition: 'fade',
    isHome: true,
    fromOutside: sentAs({ reqIndex: 'int' }, ({ reqIndex }: { reqIndex?: number }) => ({ tab: tabOfIndex(reqIndex) })),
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
