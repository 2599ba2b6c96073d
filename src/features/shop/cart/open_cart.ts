import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { isWebShopCustomer, openWebShop } from '../../../state/web_shop'
import { hideNotice } from '../../../ui/dialogs/notice'
import { push } from '../../../ui/navigation/navigation'

export async function openCart(): Promise<void> {
  if (isWebShopCustomer()) return openWebShop()
  hideNotice()
  await push('/marketplace/cart')
  cartTotalBloc().fetchCartTotal()
}
