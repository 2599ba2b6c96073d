import { StyleSheet, View } from 'react-native'
import { isFeatureEnabled } from '../../api/app/app_feature'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import { isWebShopCustomer, openWebShop } from '../../state/web_shop'
import { useBlocState, useSession } from '../bloc_hooks'
import { useTabControllers } from '../dashboard_context'
import { hideNotice } from '../dialogs/notice'
import { push } from '../navigation/navigation'
import { space } from '../theme'
import { BuyNowButton, CartFloatingButton, MyQRCodeButton, NotificationActionWidget } from './app_bar_actions'

export function TabActions() {
  const hasKit = useSession((user) => user.kitId !== null)
  return (
    <View style={[styles.actions, hasKit && styles.withQRCode]}>
      <NotificationActionWidget summaryBloc={notificationSummaryBloc()} />
      {hasKit ? <MyQRCodeButton onPressed={() => void push('/my-qr-korva')} /> : <ShopAction />}
    </View>
  )
}

function ShopAction() {
  const controllers = useTabControllers()
  const isShopOpen = useBlocState(controllers.dashboard, (state) => isFeatureEnabled(state.appFeatures, 'marketplace'))
  const hasLoadedFeatures = useBlocState(controllers.dashboard, ({ status }) => status === 'success')

  async function openCart(): Promise<void> {
    hideNotice()
    await push('/marketplace/cart')
    controllers.refresh('cartClosed')
  }

  const openInShop = (open: () => Promise<unknown>) => () => void (isWebShopCustomer() ? openWebShop() : open())
  if (isShopOpen) return <CartFloatingButton onPressed={openInShop(openCart)} />
  return hasLoadedFeatures && <BuyNowButton onTap={openInShop(() => push('/visit-store/premium'))} />
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  withQRCode: { paddingRight: space.s },
})
