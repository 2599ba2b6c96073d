import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { hideNotice } from '../../../ui/dialogs/notice'
import { goBack, openShop } from '../../../ui/navigation/go_home'
import { push, setResult } from '../../../ui/navigation/navigation'
import { CartFloatingButton } from '../../../ui/pages/app_bar_actions'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { space } from '../../../ui/theme'
import { showAddedToCart, showNotAddedToCart } from '../cart/cart_notices'
import type { MarketplaceProductPageArguments } from '../route_arguments'
import {
  MarketplaceProductAddToCart,
  MarketplaceProductBloc,
  MarketplaceProductFetched,
} from './marketplace_product_bloc'
import { isSoldOut } from './product_badges'
import { ProductContent } from './product_content'

export function MarketplaceProductPage({ productId, productKey }: MarketplaceProductPageArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceProductBloc())
  useEffect(() => bloc.add(new MarketplaceProductFetched({ productId, productKey })), [bloc, productId, productKey])
  const { status, errorMessage, isNotFound, product, flashSalesStatus } = useBlocState(bloc, (state) => state)
  const load = () =>
    bloc.add(new MarketplaceProductFetched({ productId: bloc.state.product?.id ?? productId, productKey }))

  function leave(): void {
    hideNotice()
    setResult('/marketplace/product', { isAddedToCart: bloc.state.addToCartStatus !== 'initial' })
    goBack(openShop)
  }

  async function openCart(): Promise<void> {
    hideNotice()
    await push('/marketplace/cart')
    load()
  }

  useBlocListener(bloc, (before, now) => {
    if (before.addToCartStatus === now.addToCartStatus) return
    if (now.addToCartStatus === 'failure') showNotAddedToCart(now.errorMessage)
    if (now.addToCartStatus !== 'success') return
    if (!now.buysNow) return showAddedToCart(() => void openCart())
    hideNotice()
    void push('/marketplace/checkout')
  })

  return (
    <Page
      onBack={leave}
      home={openShop}
      actions={<CartFloatingButton onPressed={() => void openCart()} />}
      bottom={product && !isNotFound && <BottomActions bloc={bloc} />}
    >
      {isNotFound ? (
        <EmptyContent text={t('marketplaceProductPage.notFound')} />
      ) : (
        <LoadedContent status={status} errorMessage={errorMessage} onReload={load} data={product}>
          {(loadedProduct) => (
            <ScrollContent onRefresh={load} style={styles.content}>
              <ProductContent
                product={loadedProduct}
                flashSalesStatus={flashSalesStatus}
                onFlashSaleEnd={openShop}
                onDiscountEnd={load}
              />
            </ScrollContent>
          )}
        </LoadedContent>
      )}
    </Page>
  )
}

function BottomActions({ bloc }: { readonly bloc: MarketplaceProductBloc }) {
  const { t } = useTranslation()
  const isUnavailable = useBlocState(bloc, ({ product }) => product !== null && isSoldOut(product))
  const isAdding = useBlocState(bloc, ({ addToCartStatus }) => addToCartStatus === 'inProgress')
  const buysNow = useBlocState(bloc, (state) => state.buysNow)
  const add = (toBuyNow: boolean) => () => bloc.add(new MarketplaceProductAddToCart({ buysNow: toBuyNow }))
  return (
    <View style={styles.actions}>
      <Button
        label={t(isUnavailable ? 'marketplacePage.soldOut' : 'marketplacePage.addToCart')}
        kind="outlined"
        isDisabled={isUnavailable || (isAdding && buysNow)}
        isBusy={isAdding && !buysNow}
        onPress={add(false)}
        style={styles.action}
      />
      <Button
        label={t('marketplaceProductPage.buyNowButton')}
        kind="accent"
        isDisabled={isUnavailable || (isAdding && !buysNow)}
        isBusy={isAdding && buysNow}
        onPress={add(true)}
        style={styles.action}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  content: { padding: 0, gap: 0 },
  actions: { flexDirection: 'row', gap: space.m },
  action: { flex: 1, paddingHorizontal: space.s },
})
