import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { CoinFormat } from '../../../core/number_format'
import { SwitchRow } from '../../../ui/forms/switch_row'
import { space } from '../../../ui/theme'

interface CoinbackToggleWidgetProps {
  readonly isLoading: boolean
  readonly value: boolean
  /** Maximum number of coins that the customer can spend on this order. */
  readonly coinAmount: number
  readonly onChanged: (isOn: boolean) => void
}

export function CoinbackToggleWidget({ isLoading, value, coinAmount, onChanged }: CoinbackToggleWidgetProps) {
  const { t } = useTranslation()
  return (
    <View style={styles.panel}>
      <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
      <View style={styles.switch}>
        <SwitchRow
          label={t('marketplaceCheckoutPage.useAllVelmorCoins', { coins: CoinFormat.format(coinAmount) })}
          isOn={value}
          isLocked={isLoading || coinAmount === 0}
          onChange={onChanged}
          testID="coins"
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  panel: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  coin: { width: 24, height: 24 },
  switch: { flex: 1 },
})
