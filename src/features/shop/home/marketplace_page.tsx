import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { wait } from '../../../core/wait'
import { launchUrl } from '../../../state/launch_url'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useBlocState } from '../../../ui/bloc_hooks'
import { useTabController } from '../../../ui/dashboard_context'
import { showAppAlertDialog, showErrorAlert } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { CartFloatingButton, NotificationActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { AppLogoWidget } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { openCart } from '../cart/open_cart'
import { CategoryRow } from './category_row'
import {
  ChangeCategoriesEvent,
  DEFAULT_CATEGORY,
  type MarketplaceBloc,
  MarketplaceFetched,
  MarketplaceOpened,
  shopController,
} from './marketplace_bloc'
import { MarketplaceCouponBar } from './marketplace_coupon_bar'
import { MarketplaceFlashSaleBar } from './marketplace_flash_sale_bar'
import { MarketplaceHeader } from './marketplace_header'
import { ProductGrid } from './product_grid'
import { SectionHeading } from './section_heading'
import { ShopSkeleton } from './shop_skeleton'

/** The tab of the shop. */
export function MarketplacePage() {
  const { t } = useTranslation()
  const bloc = useTabController(shopController)
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const products = useBlocState(bloc, (state) => state.products)
  const load = () => bloc.add(new MarketplaceFetched())
  useScannedCoupon(bloc)
  return (
    <Page
      title={t('marketplacePage.title')}
      start={<AppLogoWidget />}
      actions={
        <View style={styles.actions}>
          <NotificationActionWidget summaryBloc={notificationSummaryBloc()} />
          <CartFloatingButton onPressed={() => void openCart()} />
        </View>
      }
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load} whileLoading={<ShopSkeleton />}>
        {() => <ProductGrid bloc={bloc} products={products} top={<Top bloc={bloc} />} testID="marketplace_products" />}
      </LoadedContent>
    </Page>
  )
}

/** What stands above the products. */
function Top({ bloc }: { readonly bloc: MarketplaceBloc }) {
  const { t } = useTranslation()
  const coupons = useBlocState(bloc, (state) => state.coupons)
  const categories = useBlocState(bloc, (state) => state.marketplaceCategories)
  const sale = useBlocState(bloc, (state) => state.flashSalesStatus)
  const isEmpty = useBlocState(bloc, ({ products }) => products.length === 0)

  function openCategory(name: string | null): void {
    bloc.add(new ChangeCategoriesEvent({ categoryName: name ?? DEFAULT_CATEGORY }))
    void push('/categories-page', { shop: bloc })
  }
  async function endFlashSale(): Promise<void> {
    showNotice(t('marketplacePage.flashSaleBar.ended'))
    await wait(1000)
    bloc.add(new MarketplaceFetched())
  }
  return (
    <View style={styles.top}>
      <MarketplaceHeader bloc={bloc} />
      {coupons.length > 0 && <MarketplaceCouponBar coupons={coupons} />}
      {categories.length > 1 && <CategoryRow categories={categories} onPressed={({ name }) => openCategory(name)} />}
      <View>
        <SectionHeading
          title={t('marketplacePage.product')}
          link={{
            label: t('marketplacePage.paymentHistory'),
            onPress: () => void push('/marketplace/payment_history'),
          }}
        />
        <MarketplaceFlashSaleBar sale={sale} onEnd={() => void endFlashSale()} />
        {isEmpty && <EmptyProductWidget />}
      </View>
    </View>
  )
}

function EmptyProductWidget() {
  const { t } = useTranslation()
  return (
    <View style={styles.empty}>
      <Image source={require('../../../../assets/images/cart-page-empty.png')} alt="" style={styles.cart} />
      <Text color="textSoft" centred>
        {t('marketplacePage.comingSoon')}
      </Text>
    </View>
  )
}

/** Follows a scanned code to its coupon, or to the web page that it names. */
function useScannedCoupon(bloc: MarketplaceBloc): void {
  const { t } = useTranslation()

  async function openCoupon(couponCode: string): Promise<void> {
    await push('/marketplace/coupon-page', { couponCode, hideBottomAction: false })
    bloc.add(new MarketplaceFetched())
  }
  /** Anybody can print a code. */
  async function offerWebPage(url: string): Promise<void> {
    const isWanted = await showAppAlertDialog<boolean>({
      title: t('marketplacePage.openScannedLink'),
      content: new URL(url).host,
      buttons: [
        { label: t('dialog.cancelButton'), answer: false },
        { label: t('marketplacePage.open'), answer: true },
      ],
      isDismissible: true,
    })
    if (isWanted) await launchUrl(url)
  }

  useSubmission(bloc, {
    statusOf: (state) => state.couponStatus,
    onSuccess: ({ couponCode, urlToOpenFromScanned }) => {
      if (couponCode !== null) void openCoupon(couponCode)
      else if (urlToOpenFromScanned !== null) void offerWebPage(urlToOpenFromScanned)
    },
    onFailure: ({ errorMessage }) => {
      void showErrorAlert(errorMessage, t('marketplaceCouponPage.couponError'))
      return true
    },
    waitAfterFailure: 300,
  })
  useEffect(() => bloc.add(new MarketplaceOpened()), [bloc])
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingRight: space.xs },
  top: { gap: space.s, paddingBottom: space.xs },
  empty: { alignItems: 'center', gap: space.l, padding: space.xxl },
  cart: { width: 150, height: 130 },
})
