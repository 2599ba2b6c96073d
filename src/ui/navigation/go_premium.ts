import { isWebShopCustomer, openWebShop } from '../../state/web_shop'
import { push } from './navigation'

export function goPremium({ isMarketplaceEnabled }: { readonly isMarketplaceEnabled: boolean }): void {
  if (!isMarketplaceEnabled) void push('/visit-store/premium')
  else if (isWebShopCustomer()) void openWebShop()
  else void push('/marketplace/product', { productKey: 'premium' })
}
