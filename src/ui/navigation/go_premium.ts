import { isWebShopCustomer, openWebShop } from '../../state/web_shop'
import { push } from './navigation'

/** Leads to the premium package: in the app's shop, or on the web while that is closed. */
export function goPremium({ isMarketplaceEnabled }: { readonly isMarketplaceEnabled: boolean }): void {
  if (!isMarketplaceEnabled) void push('/visit-store/premium')
  else if (isWebShopCustomer()) void openWebShop()
  else void push('/marketplace/product', { productKey: 'premium' })
}
