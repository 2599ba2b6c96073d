import { userRepository } from '../../session/user_repository'
import { mainTab } from '../../state/dashboard_tabs'
import { replaceAll } from './navigation'

/** For those whom a link led nowhere: back to where they use the app, or to the way in. */
export function goHome(): void {
  const { token, profileId } = userRepository
  if (userRepository.getToken() === null) replaceAll('/login')
  else if (token !== null && profileId === null) replaceAll('/switch-profile')
  else replaceAll('/dashboard', { tab: mainTab() })
}
