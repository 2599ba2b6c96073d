import { AppConfig, DEFAULT_DASHBOARD_TAB_INDEX } from '../session/build_settings'
import { userRepository } from '../session/user_repository'

const tabs = {
  dna: ['feed', 'report', 'marketplace', 'profile'],
  care: ['feed', 'care', 'subscription', 'profile'],
} as const

export type DashboardTab = (typeof tabs)[keyof typeof tabs][number]

/** Position of the menu scan in the tab bar. The menu scan is not a tab, because it opens a page. */
export const SCAN_POSITION = 2

export function dashboardTabs(): readonly DashboardTab[] {
  return tabs[AppConfig.appName]
}

export const mainTab = (): DashboardTab => (AppConfig.isDNA ? 'report' : 'care')

/** Returns the tab at a position in the tab bar. Don't store positions, because they can change. */
export function tabOfIndex(index: number = DEFAULT_DASHBOARD_TAB_INDEX): DashboardTab {
  if (index < 0) return mainTab()
  const isShifted = AppConfig.isDNA && userRepository.isVelmorScanReady && index > SCAN_POSITION
  return dashboardTabs()[isShifted ? index - 1 : index] ?? 'feed'
}
