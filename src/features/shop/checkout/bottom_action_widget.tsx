import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { CoinFormat } from '../../../core/number_format'
import { Button } from '../../../ui/button'
import { Text } from '../../../ui/text'
import { TextPlaceholder } from '../../../ui/text_placeholder'
import { space } from '../../../ui/theme'
import { priceText } from '../price_text'

interface BottomActionWidgetProps {
  /** Null while the price is loading. */
  readonly totalAmount: number | null
  readonly currency: string | null
  readonly coinbackValue: number | null
  readonly buttonText: string
  readonly onPressed?: () => void
  readonly isSpending?: boolean
  readonly isBusy?: boolean
  readonly warning?: string
}

/** Footer of the cart and the checkout. */
export function BottomActionWidget(props: BottomActionWidgetProps) {
  const { totalAmount, currency, coinbackValue, buttonText, onPressed, isSpending, isBusy, warning } = props
  const { t } = useTranslation()
  return (
    <>
      {warning && (
        <Text kind="footnote" color="danger">
          {warning}
        </Text>
      )}
      {(coinbackValue ?? 0) > 0 && (
        <View style={styles.coinback}>
          <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
          <Text kind="footnote">{t('marketplaceCheckoutPage.coinback')}</Text>
          <Text kind="footnote" color="accent">
            {t('marketplaceCheckoutPage.coins', { coins: CoinFormat.format(coinbackValue ?? 0) })}
          </Text>
        </View>
      )}
      <View style={styles.row}>
        <View style={styles.total}>
          <Text kind="footnote" color="textSoft">
            {t('marketplaceCartPage.totalPayment')}
          </Text>
          {totalAmount === null ? (
            <View style={styles.waiting}>
              <TextPlaceholder width={112} height={20} />
            </View>
          ) : (
            <Text kind="title_3" shrinks testID="cart_total">
              {priceText(totalAmount, currency ?? DEFAULT_CURRENCY)}
            </Text>
          )}
        </View>
        <Button
          label={buttonText}
          kind="accent"
          isSpending={isSpending}
          isDisabled={!onPressed}
          isBusy={isBusy}
          onPress={() => onPressed?.()}
          style={styles.button}
          testID="cart_next"
        />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  coinback: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  coin: { width: 16, height: 16 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  total: { flex: 1 },
  waiting: { height: 30, justifyContent: 'center' },
  button: { minWidth: 160 },
})
