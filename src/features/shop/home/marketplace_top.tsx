import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { wait } from '../../../core/wait'
import { useBlocState } from '../../../ui/bloc_hooks'
import { useDashboard } from '../../../ui/dashboard_context'
import { hideNotice, showNotice } from '../../../ui/dialogs/notice'
import { push } from '../../../ui/navigation/navigation'
import { space } from '../../../ui/theme'
import { CategoryRow } from './category_row'
import {
  ChangeCategoriesEvent,
  DEFAULT_CATEGORY,
  hasCoupons,
  type MarketplaceBloc,
  MarketplaceFetched,
} from './marketplace_bloc'
import { MarketplaceCouponBar } from './marketplace_coupon_bar'
import { MarketplaceFlashSaleBar } from './marketplace_flash_sale_bar'
import { MarketplaceHeader } from './marketplace_header'
import { SectionHeading } from './section_heading'

export function MarketplaceTop({ bloc }: { readonly bloc: MarketplaceBloc }) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const hasCouponBar = useBlocState(dashboard, hasCoupons)
  const coupons = useBlocState(bloc, (state) => state.coupons)
  const categories = useBlocState(bloc, (state) => state.marketplaceCategories)
  const sale = useBlocState(bloc, (state) => state.flashSalesStatus)

  async function openCategory(name: string | null): Promise<void> {
    bloc.add(new ChangeCategoriesEvent({ categoryName: name ?? DEFAULT_CATEGORY }))
    await push('/categories-page', { shop: bloc })
    hideNotice()
  }
  async function endFlashSale(): Promise<void> {
    showNotice(t('marketplacePage.flashSaleBar.ended'))
    await wait(1000)
    bloc.add(new MarketplaceFetched())
  }
  return (
    <View style={styles.top}>
      <MarketplaceHeader bloc={bloc} hasCoupons={hasCouponBar} />
      {hasCouponBar && coupons.length > 0 && <MarketplaceCouponBar coupons={coupons} />}
      {categories.length > 1 && (
        <CategoryRow categories={categories} onPressed={({ name }) => void openCategory(name)} />
      )}
      <View>
        <SectionHeading
          title={t('marketplacePage.product')}
          link={{
            label: t('marketplacePage.paymentHistory'),
            onPress: () => void push('/marketplace/payment_history'),
          }}
        />
        <MarketplaceFlashSaleBar sale={sale} onEnd={() => void endFlashSale()} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  top: { gap: space.s, paddingBottom: space.xs },
})
