import type { ScanDish } from '../../api/menu_scan/scan_dish'
import type { VelmorScanBuyPackage, VelmorScanPackage } from '../../api/menu_scan/scan_package'
import type { VelmorScanPrivacyData } from '../../api/menu_scan/velmor_scan_repository'
import { routeTable } from '../../ui/navigation/routes'
import { currentScan } from './scan_flow'
import { menuScanTexts } from './texts'

declare module '../../ui/navigation/navigation' {
  interface Routes {
    '/velmor-scan': {
      readonly fromDeepLink?: boolean
      readonly selectedPackage?: boolean
      readonly privacyData?: VelmorScanPrivacyData | null
    }
    '/preview-image': { readonly isFromCamera?: boolean }
    /** `id` identifies the uploaded photo. If `id` is missing, the page uses the last photo. */
    '/static-progress-page': { readonly id?: number | null }
    '/personalized-menu': { readonly result: readonly ScanDish[] }
    '/velmor-scan-package': object
    '/velmor-scan-payment': { readonly package: VelmorScanPackage }
    '/velmor-scan-payment-complete-page': {
      readonly velmorScanBuyPackage: Pick<VelmorScanBuyPackage, 'paymentOrder'>
      readonly package: VelmorScanPackage
    }
    '/velmor-scan-history-page': object
  }
  interface RouteResults {
    /** Why the server has rejected the photo. `limitExceeded` means that it is too busy. */
    '/preview-image': 'failure' | 'limitExceeded'
    /** True if the user has switched to another profile. */
    '/personalized-menu': true
  }
}

/** Redirects to the camera page if it is not open yet. The other pages of a scan use the bloc of the camera page. */
const redirect = () => (currentScan() ? undefined : '/velmor-scan')

export const menuScanRoutes = routeTable(menuScanTexts, {
  '/velmor-scan': {
    screenName: 'camera_overlay_page',
    screen: () => import('./camera/velmor_scan').then((file) => file.VelmorScan),
    fromOutside: { fromDeepLink: 'bool', selectedPackage: 'bool' },
  },
  '/preview-image': {
    screenName: ({ isFromCamera }) => (isFromCamera ? 'preview_image_page' : 'velmor_scan_preview_image_page'),
    screen: () => import('./preview/preview_image_page').then((file) => file.PreviewImagePage),
    redirect,
  },
  '/static-progress-page': {
    screenName: 'static_progress_page',
    screen: () => import('./progress/static_progress_page').then((file) => file.StaticProgressPage),
    fromOutside: { id: 'int' },
    redirect,
  },
  '/personalized-menu': {
    screenName: 'personalized_menu_page',
    screen: () => import('./menu/personalized_menu_page').then((file) => file.PersonalizedMenu),
    fromOutside: 'never',
  },
  '/velmor-scan-package': {
    screenName: 'velmor_scan_package_page',
    screen: () => import('./packages/velmor_scan_package_page').then((file) => file.VelmorScanPackagePage),
    redirect,
  },
  '/velmor-scan-payment': {
    screenName: 'velmor_scan_payment_page',
    screen: () => import('./payment/velmor_scan_payment_page').then((file) => file.VelmorScanPayment),
    fromOutside: 'never',
  },
  '/velmor-scan-payment-complete-page': {
    screenName: 'velmor_scan_payment_complete_page',
    screen: () =>
      import('./payment/velmor_scan_payment_complete_page').then((file) => file.VelmorScanPaymentCompletePage),
    fromOutside: 'never',
  },
  '/velmor-scan-history-page': {
    screenName: 'velmor_scan_history_page',
    screen: () => import('./history/velmor_scan_history_page').then((file) => file.VelmorScanHistoryPage),
    redirect,
  },
})
