import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { CoinFormat } from '../../../core/number_format'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { Divider } from '../../../ui/divider'
import { gregorianDate } from '../../../ui/formats'
import { SystemBackHandler } from '../../../ui/navigation/back_press'
import { openShop } from '../../../ui/navigation/go_home'
import { loadHomeBelow, type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { ReceiptPage } from '../../../ui/receipt'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { ValueRow } from '../../../ui/value_row'
import { PaymentMethodSelectedDetail } from '../payment_method_selected_detail'
import { priceText } from '../price_text'

export function MarketplacePaymentCompletePage({ orderData }: Routes['/marketplace/payment-complete']) {
  const { t } = useTranslation()
  const isGuest = useSession((user) => user.isGuest)
  // A link can open the checkout without a dashboard. Load it while the customer reads the receipt.
  useEffect(() => loadHomeBelow('/dashboard', { tab: 'marketplace' }), [])
  const { totalAmount, currency, createdAt, orderHash, paymentMethod, paymentInfo, coinbackAmount } = orderData
  return (
    <ReceiptPage
      hasAnimation
      amount={totalAmount === null ? undefined : priceText(totalAmount, currency)}
      title={t('marketplacePaymentCompletePage.paymentIsCompleted')}
      time={createdAt ? gregorianDate(createdAt, 'dd MMM yyyy - HH:mm') : undefined}
      buttons={
        <>
          {isGuest && (
            <Button
              label={t('marketplacePaymentCompletePage.createAccountButton')}
              kind="accent"
              onPress={() => replaceAll('/register', { signUpMethod: 'marketplace_payment_completed_page' })}
            />
          )}
          <Button
            label={t('marketplacePaymentCompletePage.backToMarketplaceButton')}
            kind="outlined"
            onPress={openShop}
          />
        </>
      }
    >
      <SystemBackHandler to={openShop} />
      <ValueRow label={t('marketplacePaymentCompletePage.orderNumber')} value={`#${orderHash ?? ''}`} />
      <ValueRow
        label={t('paymentMethodPage.title')}
        value={<PaymentMethodSelectedDetail {...paymentInfo} method={paymentMethod} />}
      />
      {coinbackAmount !== null && coinbackAmount > 0 && (
        <>
          <Divider />
          <View style={styles.coinback}>
            <Text kind="subheadline" style={styles.label}>
              {t('marketplaceCheckoutPage.coinback')}
            </Text>
            <Text kind="headline">{CoinFormat.format(coinbackAmount)}</Text>
            <Image source={require('../../../../assets/images/coin.png')} style={styles.coin} />
          </View>
        </>
      )}
    </ReceiptPage>
  )
}

const styles = StyleSheet.create({
  coinback: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: space.s,
    borderRadius: radius.s,
    backgroundColor: colors.primarySoft,
  },
  label: { flex: 1 },
  coin: { width: 20, height: 20 },
})
