import { userRepository } from '../../session/user_repository'
import { mainTab } from '../../state/dashboard_tabs'
import { canPop, pop, replaceAll } from './navigation'

/** For those whom a link led nowhere: back to where they use the app, or to the way in. */
export function goHome(): void {
  const { token, profileId } = userRepository
  if (userRepository.getToken() === null) replaceAll('/login')
  else if (token !== null && profileId === null) replaceAll('/switch-profile')
  else replaceAll('/dashboard', { tab: mainTab() })
}

/** Back to the page below, or home where a link has opened this one. */
export function goBack(): void {
  if (canPop()) pop()
  else goHome()
}
