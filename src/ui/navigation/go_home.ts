import { userRepository } from '../../session/user_repository'
import { type DashboardTab, mainTab } from '../../state/dashboard_tabs'
import { canPop, pop, replaceAll } from './navigation'

/** For those whom a link led nowhere: back to where they use the app, or to the way in. */
export function goHome(): void {
  const { token, profileId } = userRepository
  if (userRepository.getToken() === null) replaceAll('/login')
  else if (token !== null && profileId === null) replaceAll('/switch-profile')
  else openTab(mainTab())
}

export const openTab = (tab: DashboardTab): void => replaceAll('/dashboard', { tab })

export const openShop = (): void => openTab('marketplace')

export const openFeed = (): void => openTab('feed')

/** Back to the page below, or home where a link has opened this one. */
export function goBack(home = goHome): void {
  if (canPop()) pop()
  else home()
}
