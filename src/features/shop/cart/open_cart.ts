import { cartTotalBloc } from '../../../state/cart_total_bloc'
import { isShopElsewhere, openExternalStore } from '../../../state/external_store'
import { hideNotice } from '../../../ui/dialogs/notice'
import { push } from '../../../ui/navigation/navigation'

export async function openCart(): Promise<void> {
  if (isShopElsewhere()) return openExternalStore()
  hideNotice()
  await push('/marketplace/cart')
  cartTotalBloc().fetchCartTotal()
}
