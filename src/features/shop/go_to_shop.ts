import { replaceAll } from '../../ui/navigation/navigation'

/** Back to the tab of the shop, with nothing below it. */
export const goToShop = (): void => replaceAll('/dashboard', { tab: 'marketplace' })
