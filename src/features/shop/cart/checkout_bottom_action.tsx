import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { CoinFormat } from '../../../core/number_format'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { WaitingBar } from '../../../ui/waiting_bar'
import { EnterDiscountCode } from '../checkout/enter_discount_code'
import { priceText } from '../price_text'
import {
  type MarketplaceCartBloc,
  MarketplaceCartCheckedOut,
  MarketplaceCartDiscountCleared,
} from './marketplace_cart_bloc'

/** What the cart costs and brings, and the way to pay for it. */
export function CheckoutBottomAction({ bloc }: { readonly bloc: MarketplaceCartBloc }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (now) => now)
  const { status, updateCartStatus, checkoutStatus, products, discountDetail, coinbackValue } = state
  const total = state.totalAmount ?? (status === 'success' ? 0 : null)
  return (
    <>
      {discountDetail && (
        <EnterDiscountCode
          discountDetail={discountDetail}
          onRemove={() => bloc.add(new MarketplaceCartDiscountCleared())}
        />
      )}
      {(coinbackValue ?? 0) > 0 && <Coinback coins={coinbackValue ?? 0} />}
      <View style={styles.row}>
        <View style={styles.total}>
          <Text kind="footnote" color="textSoft">
            {t('marketplaceCartPage.totalPayment')}
          </Text>
          {total === null || updateCartStatus === 'inProgress' ? (
            <View style={styles.waiting}>
              <WaitingBar width={112} height={20} />
            </View>
          ) : (
            <Text kind="title_3" testID="cart_total">
              {priceText(total, state.currency ?? 'THB')}
            </Text>
          )}
        </View>
        <Button
          label={t('marketplaceCartPage.checkout', { count: products.length })}
          kind="accent"
          isDisabled={products.length === 0}
          isBusy={checkoutStatus === 'inProgress'}
          onPress={() => bloc.add(new MarketplaceCartCheckedOut())}
          style={styles.button}
        />
      </View>
    </>
  )
}

function Coinback({ coins }: { readonly coins: number }) {
  const { t } = useTranslation()
  return (
    <View style={styles.row}>
      <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
      <Text kind="subheadline" style={styles.label}>
        {t('marketplaceCheckoutPage.coinback')}
      </Text>
      <Text kind="subheadline" color="accent">
        {t('marketplaceCheckoutPage.coins', { coins: CoinFormat.format(coins) })}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  total: { flex: 1 },
  waiting: { height: 30, justifyContent: 'center' },
  button: { minWidth: 160 },
  coin: { width: 24, height: 24 },
  label: { flex: 1 },
})
