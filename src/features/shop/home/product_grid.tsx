import { useIsFocused } from '@react-navigation/native'
import { FlashList } from '@shopify/flash-list'
import i18next from 'i18next'
import { memo, type ReactElement, useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { ProductData } from '../../../api/shop/product'
import { debounce } from '../../../core/debounce'
import { reportCrash } from '../../../telemetry/error_log'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { hideNotice, showNotice } from '../../../ui/dialogs/notice'
import { push } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { useRefreshControl } from '../../../ui/pages/scroll_content'
import { space } from '../../../ui/theme'
import { showAddedToCart, showNotAddedToCart } from '../cart/cart_notices'
import { openCart } from '../cart/open_cart'
import { isSoldOut } from '../product/product_badges'
import { ProductCardWidget } from '../product/product_card_widget'
import { MarketplaceAddToCart, type MarketplaceBloc, MarketplaceFetched } from './marketplace_bloc'

interface ProductGridProps {
  readonly bloc: MarketplaceBloc
  readonly products: readonly ProductData[]
  /** Content above the products, which scrolls with them. */
  readonly top?: ReactElement
  readonly testID: string
}

export function ProductGrid({ bloc, products, top, testID }: ProductGridProps) {
  const { width } = useWindowDimensions()
  const refreshControl = useRefreshControl(() => bloc.add(new MarketplaceFetched()))
  const renderCard = useCallback(
    ({ item }: { readonly item: ProductData }) => <Product product={item} bloc={bloc} />,
    [bloc],
  )
  const drawDistance = useGrowingDrawDistance()
  const isInFront = useIsFocused()
  useBlocListener(bloc, (before, now) => {
    if (!isInFront || before.addToCartStatus === now.addToCartStatus) return
    if (now.addToCartStatus === 'success') showAddedToCart(() => void openCart())
    if (now.addToCartStatus === 'failure') showNotAddedToCart(now.errorMessage)
  })

  return (
    <FlashList
      masonry
      // By default, cards move to another column while their pictures load.
      optimizeItemArrangement={false}
      numColumns={Math.max(2, Math.ceil(width / MAX_CARD_WIDTH))}
      // By default, fast scrolling shows gaps.
      drawDistance={drawDistance}
      data={products}
      renderItem={renderCard}
      ListHeaderComponent={top}
      ListHeaderComponentStyle={styles.top}
      ListEmptyComponent={EmptyProductWidget}
      refreshControl={refreshControl}
      contentContainerStyle={styles.content}
      testID={testID}
    />
  )
}

const MAX_CARD_WIDTH = 220

/** Renders the cards below the screen in several steps, so that the app can handle taps in between. */
function useGrowingDrawDistance(): number {
  const [distance, setDistance] = useState(0)
  useEffect(() => {
    if (distance >= MAX_DRAW_DISTANCE) return
    const timer = setTimeout(() => setDistance(distance + MAX_DRAW_DISTANCE / 5), 100)
    return () => clearTimeout(timer)
  }, [distance])
  return distance
}

const MAX_DRAW_DISTANCE = 2000

function EmptyProductWidget() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={<Image source={require('../../../../assets/images/cart-page-empty.png')} alt="" style={cart} />}
      text={t('marketplacePage.comingSoon')}
    />
  )
}

interface ProductProps {
  readonly bloc: MarketplaceBloc
  readonly product: ProductData
}

const Product = memo(function Product({ product, bloc }: ProductProps) {
  const isAdding = useBlocState(bloc, ({ addToCartStatus }) => addToCartStatus === 'inProgress')
  return (
    <View style={styles.card}>
      <ProductCardWidget
        product={product}
        onPressed={() => void openProduct(product)}
        onAddToCart={isAdding || isSoldOut(product) ? undefined : () => bloc.add(new MarketplaceAddToCart({ product }))}
        onCountDownEnd={() => debounce('offersEnded', () => bloc.add(new MarketplaceFetched()))}
      />
    </View>
  )
})

async function openProduct({ id }: ProductData): Promise<void> {
  if (id === null) {
    reportCrash('Product id is null')
    return showNotice(i18next.t('marketplacePage.viewProductError'))
  }
  await push('/marketplace/product', { productId: id })
  hideNotice()
}

const cart = { width: 150, height: 130 }

const HALF_COLUMN_GAP = space.s / 2

const styles = StyleSheet.create({
  content: { paddingHorizontal: space.m - HALF_COLUMN_GAP, paddingBottom: space.xl },
  // The negative margin removes the side padding of `content`.
  top: { marginHorizontal: HALF_COLUMN_GAP - space.m },
  card: { paddingHorizontal: HALF_COLUMN_GAP, paddingBottom: space.s },
})
