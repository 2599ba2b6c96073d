import { useEffect, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { openShop } from '../../../ui/navigation/go_home'
import { CartFloatingButton } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { openCart } from '../cart/open_cart'
import { ChangeCategoriesEvent, MarketplaceBloc, MarketplaceFetched } from '../home/marketplace_bloc'
import { ProductGrid } from '../home/product_grid'
import { CategorySwitch } from './category_switch'

interface CategoriesPageProps {
  /** Undefined if a banner has opened this page. */
  readonly shop?: MarketplaceBloc
}

export function MarketplaceCategoriesPage({ shop }: CategoriesPageProps) {
  return shop ? <Categories bloc={shop} /> : <StandaloneCategories />
}

function StandaloneCategories() {
  const bloc = useBloc(() => new MarketplaceBloc())
  useEffect(() => bloc.add(new MarketplaceFetched()), [bloc])
  return <Categories bloc={bloc} />
}

function Categories({ bloc }: { readonly bloc: MarketplaceBloc }) {
  const { t } = useTranslation()
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const categories = useBlocState(bloc, (state) => state.marketplaceCategories)
  const chosen = useBlocState(bloc, (state) => state.categoriesType)
  const allProducts = useBlocState(bloc, (state) => state.products)
  const products = useMemo(
    () => allProducts.filter(({ productCategory }) => productCategory === chosen),
    [allProducts, chosen],
  )
  return (
    <Page
      title={t('marketplacePage.product')}
      home={openShop}
      actions={<CartFloatingButton onPressed={() => void openCart()} />}
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new MarketplaceFetched())}>
        {() => (
          <>
            <CategorySwitch
              categories={categories}
              chosen={chosen}
              onChosen={(categoryName) => bloc.add(new ChangeCategoriesEvent({ categoryName }))}
            />
            <ProductGrid key={chosen} bloc={bloc} products={products} testID="category_products" />
          </>
        )}
      </LoadedContent>
    </Page>
  )
}
