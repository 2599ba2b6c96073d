import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CartData } from '../../../api/shop/cart'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { priceText } from '../price_text'

/** How the price of an order comes about. */
export function OrderSummaryWidget({ cart }: { readonly cart: CartData }) {
  const { t } = useTranslation()
  const { subtotal, totalAmount } = cart
  const discount = cart.discountDetail?.discount ?? 0
  const coinDiscount = cart.coinDiscountDetail?.discountAmount ?? 0
  const shippingFee = cart.shippingFee ?? 0
  const price = (amount: number | null) => priceText(amount, cart.currency ?? 'THB')
  return (
    <View style={styles.panel}>
      <Text kind="headline" isHeader>
        {t('marketplaceCheckoutPage.orderSummary')}
      </Text>
      <ValueRow label={t('marketplaceCheckoutPage.subtotal')} value={price(subtotal)} />
      {discount > 0 && (
        <ValueRow label={t('marketplaceCheckoutPage.discount')} value={price(-discount)} color="accent" />
      )}
      {coinDiscount > 0 && (
        <ValueRow label={t('marketplaceCheckoutPage.coinDiscount')} value={price(-coinDiscount)} color="accent" />
      )}
      <ValueRow
        label={t('marketplaceCheckoutPage.shipping')}
        value={
          shippingFee > 0 ? (
            price(shippingFee)
          ) : (
            <Text kind="subheadline" color="primary">
              {t('marketplaceCheckoutPage.freeShipping')}
            </Text>
          )
        }
      />
      <ValueRow label={t('marketplaceCheckoutPage.total')} value={price(totalAmount)} isTotal />
    </View>
  )
}

const styles = StyleSheet.create({ panel: { gap: space.s } })
