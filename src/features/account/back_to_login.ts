import { userRepository } from '../../session/user_repository'
import { goHome } from '../../ui/navigation/go_home'
import { canPop, pop, replaceAll } from '../../ui/navigation/navigation'

export function backToLogin(): void {
  if (canPop()) pop()
  else if (userRepository.token !== null) goHome()
  else replaceAll('/login')
}
