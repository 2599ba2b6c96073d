import { Fragment, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { openShop } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { EmptyContent } from '../../../ui/pages/empty_content'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { colors, space } from '../../../ui/theme'
import { CartItemWidget } from './cart_item_widget'
import { CheckoutBottomAction } from './checkout_bottom_action'
import { MarketplaceCartBloc, MarketplaceCartLoaded } from './marketplace_cart_bloc'

export function MarketplaceCartPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceCartBloc())
  useEffect(() => bloc.add(new MarketplaceCartLoaded()), [bloc])
  const status = useBlocState(bloc, (state) => state.status)
  const errorMessage = useBlocState(bloc, (state) => state.errorMessage)
  const isEmpty = useBlocState(bloc, ({ products }) => products.length === 0)
  const load = () => bloc.add(new MarketplaceCartLoaded())

  async function checkOut(): Promise<void> {
    await push('/marketplace/checkout')
    load()
  }

  useBlocListener(bloc, (before, now) => {
    const hasJustFailed = (name: 'updateCartStatus' | 'checkoutStatus') =>
      now[name] === 'failure' && before[name] !== 'failure'
    if (hasJustFailed('updateCartStatus'))
      showNotice(failureMessage(now.errorMessage, t('marketplaceCartPage.updateCartFailed')))
    else if (hasJustFailed('checkoutStatus') && now.updateCartStatus !== 'failure')
      showNotice(t('marketplaceCartPage.cartChanged'))
    if (now.checkoutStatus === 'success' && before.checkoutStatus !== 'success') void checkOut()
  })

  return (
    <Page
      title={t('marketplaceCartPage.title')}
      home={openShop}
      bottom={!(status === 'failure' && isEmpty) && <CheckoutBottomAction bloc={bloc} />}
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={load}>
        {() => (
          <ScrollContent onRefresh={load} style={styles.content}>
            {isEmpty ? <EmptyCart /> : <Lines bloc={bloc} />}
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function Lines({ bloc }: { readonly bloc: MarketplaceCartBloc }) {
  const products = useBlocState(bloc, (state) => state.products)
  const currency = useBlocState(bloc, (state) => state.currency ?? DEFAULT_CURRENCY)
  return products.map((item, index) => (
    <Fragment key={item.product?.id ?? index}>
      {index > 0 && <View style={styles.divider} />}
      <CartItemWidget item={item} currency={currency} bloc={bloc} />
    </Fragment>
  ))
}

function EmptyCart() {
  const { t } = useTranslation()
  return (
    <EmptyContent
      picture={
        <Image source={require('../../../../assets/images/cart-page-empty.png')} alt="" style={styles.picture} />
      }
      text={t('marketplaceCartPage.emptyCart')}
      button={<Button label={t('marketplaceCartPage.emptyShopNowButton')} kind="outlined" onPress={openShop} />}
    />
  )
}

const styles = StyleSheet.create({
  content: { padding: 0, gap: 0 },
  divider: { height: 1, marginHorizontal: space.m, backgroundColor: colors.border },
  picture: { width: 225, height: 195 },
})
