import { Listeners } from '../../core/listeners'
import { userRepository } from '../../session/user_repository'
import { type DashboardTab, mainTab } from '../../state/dashboard_tabs'
import { canPop, pop, replaceAll, returnHome } from './navigation'

/** Requests to show a tab of the dashboard that is already open. */
export const tabRequests = new Listeners<[tab: DashboardTab]>()

export function goHome(): void {
  const { token, profileId } = userRepository
  if (userRepository.getToken() === null) replaceAll('/login')
  else if (token !== null && profileId === null) replaceAll('/switch-profile')
  else openTab(mainTab())
}

export const openTab = (tab: DashboardTab): void => replaceAll('/dashboard', { tab })

export function openShop(): void {
  if (returnHome()) tabRequests.notify('marketplace')
  else openTab('marketplace')
}

export const openFeed = (): void => openTab('feed')

export function goBack(home = goHome): void {
  if (canPop()) pop()
  else home()
}
