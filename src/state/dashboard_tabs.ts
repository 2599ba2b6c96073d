import { AppConfig, DEFAULT_DASHBOARD_TAB_INDEX } from '../session/build_settings'
import { userRepository } from '../session/user_repository'

/** The tabs of the dashboard, from left to right. */
const tabs = {
  dna: ['feed', 'report', 'marketplace', 'profile'],
  care: ['feed', 'care', 'subscription', 'profile'],
} as const

export type DNANavBarPage = (typeof tabs.dna)[number]
export type DashboardTab = DNANavBarPage | (typeof tabs.care)[number]

/** Here the bar of the DNA app has room for the scan of menus, while the member can use it. */
const SCAN_SLOT = 2

/** The tabs of this app, in order. */
export function dashboardTabs(): readonly DashboardTab[] {
  return tabs[AppConfig.appName]
}

/** The number under which "/dashboard" knows a tab of the DNA app right now. */
export function getNavigationBarIndex(page: DNANavBarPage): number {
  const position = tabs.dna.indexOf(page)
  return userRepository.isVelmorScanReady && position >= SCAN_SLOT ? position + 1 : position
}

/** The tab that such a number means right now. The room for the scan is no tab: its number means the shop. */
export function tabOfIndex(index: number = DEFAULT_DASHBOARD_TAB_INDEX): DashboardTab {
  const isShifted = AppConfig.isDNA && userRepository.isVelmorScanReady && index > SCAN_SLOT
  return dashboardTabs()[isShifted ? index - 1 : index] ?? 'feed'
}
