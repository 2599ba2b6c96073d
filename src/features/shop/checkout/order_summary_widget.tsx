import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CartData } from '../../../api/shop/cart'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { PriceRows } from '../price_rows'
import { priceText } from '../price_text'

export function OrderSummaryWidget({ cart }: { readonly cart: CartData }) {
  const { t } = useTranslation()
  const total = priceText(cart.totalAmount, cart.currency ?? DEFAULT_CURRENCY)
  return (
    <View style={styles.panel}>
      <Text kind="headline" isHeader>
        {t('marketplaceCheckoutPage.orderSummary')}
      </Text>
      <PriceRows {...cart} page="marketplaceCheckoutPage" />
      <ValueRow label={t('marketplaceCheckoutPage.total')} value={total} isTotal />
    </View>
  )
}

const styles = StyleSheet.create({ panel: { gap: space.s } })
