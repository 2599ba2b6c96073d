import { path } from '../../api/path'
import { build } from '../../session/build_settings'
import { userRepository } from '../../session/user_repository'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { type LoadScreen, routeTable, screenWith } from '../../ui/navigation/routes'
import { currentLanguage } from '../../ui/texts'
import type { RegisterKitArguments } from './route_arguments'
import { dnaTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/register-kit': RegisterKitArguments
    '/register-kit-success': {
      readonly isMainKit?: boolean
      readonly packageId?: number | null
      readonly packageName?: string | null
    }
    '/sample-report': {
      readonly productKey: string
      readonly title?: string | null
      readonly isMarketplaceEnabled?: boolean
    }
    '/view-report': { readonly url: string; readonly title?: string | null; readonly productKey?: string | null }
    '/upgrade-package': object
    '/care-notification-settings': { readonly title?: string; readonly isShowButtonX?: boolean }
  }
  interface RouteResults {
    '/register-kit': 'startUsingWithoutKit'
  }
}

export interface WebviewSummaryProperties {
  readonly url: string
  readonly title?: string | null
  readonly productKey?: string | null
  readonly isSampleReport?: boolean
  readonly isMarketplaceEnabled?: boolean
  readonly isShowButtonX?: boolean
}

const webviewSummary: LoadScreen<WebviewSummaryProperties> = () =>
  import('./report_viewer/webview_summary').then((file) => file.WebviewSummary)

export const dnaRoutes = routeTable(dnaTexts, {
  '/register-kit': {
    screenName: 'register_kit_page',
    screen: () => import('./register_kit/register_kit_page').then((file) => file.RegisterKitPage),
    fromOutside: { profileId: 'int', isMainKit: 'bool', isCancelToReport: 'bool' },
    redirect: () => (userRepository.token === null ? '/login' : undefined),
  },
  '/register-kit-success': {
    screenName: 'register_kit_success_page',
    screen: () => import('./register_kit/register_kit_success').then((file) => file.RegisterKitSuccess),
    fromOutside: { isMainKit: 'bool', packageId: 'int', packageName: 'text' },
  },
  '/sample-report': {
    screenName: ({ productKey }) => `sample_report_page/${productKey}`,
    screen: screenWith(webviewSummary, ({ productKey, ...rest }) => ({
      ...rest,
      productKey,
      url: build().BASE_API_URL + path`sample-report/${productKey}/${currentLanguage()}`,
      isSampleReport: true,
      isShowButtonX: true,
    })),
    fromOutside: { productKey: 'required text', title: 'text', isMarketplaceEnabled: 'bool' },
    onOpen: ({ productKey }) => void analyticsRepository.logViewSampleReportEvent(productKey),
  },
  '/view-report': {
    screenName: ({ url }) => `${productOf(url)}_report_page`,
    screen: screenWith(webviewSummary, (report) => ({ ...report, isShowButtonX: true })),
    fromOutside: { url: 'required text', title: 'text', productKey: 'text' },
    onOpen: ({ url }) => void analyticsRepository.logViewReportEvent(productOf(url)),
  },
  '/upgrade-package': {
    screenName: 'upgrade_package_page',
    screen: () => import('./upgrade_package/upgrade_package_web_view').then((file) => file.UpgradePackageWebView),
  },
})

export const dnaCareRoutes = routeTable(dnaTexts, {
  '/care-notification-settings': {
    screenName: 'care-notification-settings',
    screen: screenWith(webviewSummary, ({ title, isShowButtonX = true }) => ({
      url: `${build().BASE_URL}/care/notification-settings`,
      title,
      isShowButtonX,
    })),
    fromOutside: { title: 'text', isShowButtonX: 'bool' },
  },
})

/** Extracts the product from a URL such as "https://host/api/report/PRODUCT/KIT/en". */
function productOf(reportUrl: string): string {
  return reportUrl.replace(/[?#].*/s, '').split('/')[5] ?? 'null'
}
