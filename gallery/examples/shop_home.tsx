import { useState } from 'react'
import { View } from 'react-native'
import { CategoryRow } from '../../src/features/shop/home/category_row'
import { MarketplaceActionBar } from '../../src/features/shop/home/marketplace_action_bar'
import { MarketplaceFetched, shopController } from '../../src/features/shop/home/marketplace_bloc'
import { MarketplaceCouponBar } from '../../src/features/shop/home/marketplace_coupon_bar'
import { MarketplaceFlashSaleBar } from '../../src/features/shop/home/marketplace_flash_sale_bar'
import { ShopSkeleton } from '../../src/features/shop/home/shop_skeleton'
import { DashboardBloc, GetFeatureEnable } from '../../src/state/dashboard_bloc'
import { useBlocState } from '../../src/ui/bloc_hooks'
import { push } from '../../src/ui/navigation/navigation'
import { space } from '../../src/ui/theme'
import { Opened } from '../opened'

export const Header = () => {
  const [shop] = useState(() => {
    const dashboard = new DashboardBloc()
    dashboard.add(new GetFeatureEnable())
    const created = shopController.create(dashboard)
    created.add(new MarketplaceFetched())
    return created
  })
  const { coupons, marketplaceCategories, flashSalesStatus } = useBlocState(shop, (state) => state)
  return (
    <View style={{ gap: space.m, paddingVertical: space.m }}>
      <MarketplaceActionBar onScanned={() => {}} />
      <MarketplaceCouponBar coupons={coupons} />
      <CategoryRow categories={marketplaceCategories} onPressed={() => {}} />
      <MarketplaceFlashSaleBar sale={flashSalesStatus} onEnd={() => {}} />
    </View>
  )
}

export const Loading = () => <ShopSkeleton />

export const LoadingCoupons = () => <MarketplaceCouponBar coupons={[]} />

export const Categories = () => <Opened by={() => push('/categories-page')} />

export const MyCoupons = () => <Opened by={() => push('/marketplace/my-coupons')} />
