import type { ScanDish } from '../../api/menu_scan/scan_dish'
import type { VelmorScanHistory, VelmorScanPackage } from '../../api/menu_scan/scan_package'
import type { VelmorScanPrivacyData } from '../../api/menu_scan/velmor_scan_repository'
import { notBuilt } from '../../ui/navigation/not_built'
import { routeTable } from '../../ui/navigation/routes'
import { menuScanTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/velmor-scan': {
      readonly fromDeepLink?: boolean
      readonly selectedPackage?: boolean
      readonly privacyData?: VelmorScanPrivacyData | null
    }
    '/preview-image': object
    '/static-progress-page': object
    '/personalized-menu': { readonly result: readonly ScanDish[] }
    '/velmor-scan-package': object
    '/velmor-scan-payment': { readonly package: VelmorScanPackage }
    '/velmor-scan-payment-complete-page': {
      /** Null when the servers have the money, but no more to say. */
      readonly paymentOrder: VelmorScanHistory | null
      readonly package: VelmorScanPackage
    }
    '/velmor-scan-history-page': object
  }
  interface RouteResults {
    /** Why the picture was not taken. */
    '/preview-image': 'limitExceeded' | 'failure'
    /** The member chose another profile. */
    '/personalized-menu': true
  }
}

export const menuScanRoutes = routeTable(menuScanTexts, {
  '/velmor-scan': {
    screenName: 'camera_overlay_page',
    screen: notBuilt,
    fromOutside: { fromDeepLink: 'bool', selectedPackage: 'bool' },
  },
  '/preview-image': { screenName: 'velmor_scan_preview_image_page', screen: notBuilt },
  '/static-progress-page': { screenName: 'static_progress_page', screen: notBuilt },
  '/personalized-menu': { screenName: 'personalized_menu_page', screen: notBuilt, fromOutside: 'never' },
  '/velmor-scan-package': { screenName: 'velmor_scan_package_page', screen: notBuilt },
  '/velmor-scan-payment': { screenName: 'velmor_scan_payment_page', screen: notBuilt, fromOutside: 'never' },
  '/velmor-scan-payment-complete-page': {
    screenName: 'velmor_scan_payment_complete_page',
    screen: notBuilt,
    fromOutside: 'never',
  },
  '/velmor-scan-history-page': { screenName: 'velmor_scan_history_page', screen: notBuilt },
})
