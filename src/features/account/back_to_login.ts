import { canPop, pop, replaceAll } from '../../ui/navigation/navigation'

/** A link may have opened the page with nothing below it. */
export function backToLogin(): void {
  if (canPop()) pop()
  else replaceAll('/login')
}
