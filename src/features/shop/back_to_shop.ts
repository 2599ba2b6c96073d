import { canPop, pop, replaceAll } from '../../ui/navigation/navigation'

export const openShop = (): void => replaceAll('/dashboard', { tab: 'marketplace' })

/** Back to the page below, or to the shop where a link has opened this one. */
export function backToShop(): void {
  if (canPop()) pop()
  else openShop()
}
