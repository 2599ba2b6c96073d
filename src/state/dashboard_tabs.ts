import { AppConfig, DEFAULT_DASHBOARD_TAB_INDEX } from '../session/build_settings'
import { userRepository } from '../session/user_repository'

/** The tabs of the dashboard, from left to right. */
const tabs = {
  dna: ['feed', 'report', 'marketplace', 'profile'],
  care: ['feed', 'care', 'subscription', 'profile'],
} as const

export type DashboardTab = (typeof tabs)[keyof typeof tabs][number]

/** Here the bar of the DNA app has room for the scan of menus, while the member can use it. */
const SCAN_SLOT = 2

/** The tabs of this app, in order. */
export function dashboardTabs(): readonly DashboardTab[] {
  return tabs[AppConfig.appName]
}

/** What the app is for: the reports, or Care. */
export const mainTab = (): DashboardTab => (AppConfig.isDNA ? 'report' : 'care')

/**
 * Links and servers name a tab by its number. The numbers shift with the scan of menus, and so mean something only
 * at once. The room for the scan is no tab: its number means the shop.
 */
export function tabOfIndex(index: number = DEFAULT_DASHBOARD_TAB_INDEX): DashboardTab {
  const isShifted = AppConfig.isDNA && userRepository.isVelmorScanReady && index > SCAN_SLOT
  return dashboardTabs()[isShifted ? index - 1 : index] ?? 'feed'
}
