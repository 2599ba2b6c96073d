import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useBlocState } from '../../../ui/bloc_hooks'
import { useTabController } from '../../../ui/dashboard_context'
import { CartFloatingButton, NotificationActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { AppLogoWidget } from '../../../ui/pictures/logo'
import { space } from '../../../ui/theme'
import { openCart } from '../cart/open_cart'
import { MarketplaceFetched, shopController } from './marketplace_bloc'
import { MarketplaceTop } from './marketplace_top'
import { ProductGrid } from './product_grid'
import { ScannedCoupon } from './scanned_coupon'
import { ShopSkeleton } from './shop_skeleton'

export function MarketplacePage() {
  const { t } = useTranslation()
  const bloc = useTabController(shopController)
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const products = useBlocState(bloc, (state) => state.products)
  const load = () => bloc.add(new MarketplaceFetched())
  return (
    <Page
      title={t('marketplacePage.title')}
      start={<AppLogoWidget isBesideTitle />}
      actions={
        <View style={styles.actions}>
          <NotificationActionWidget summaryBloc={notificationSummaryBloc()} />
          <CartFloatingButton onPressed={() => void openCart()} />
        </View>
      }
    >
      <ScannedCoupon bloc={bloc} />
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} whileLoading={<ShopSkeleton />}>
        {() => (
          <ProductGrid
            bloc={bloc}
            products={products}
            top={<MarketplaceTop bloc={bloc} />}
            testID="marketplace_products"
          />
        )}
      </LoadedContent>
    </Page>
  )
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
})
