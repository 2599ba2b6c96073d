import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { Reward } from '../../../api/rewards/reward'
import { numberFormat } from '../../../core/number_format'
import { Text } from '../../../ui/text'
import { coinsText } from '../coins_text'

interface RewardPriceProps {
  readonly reward: Reward
  readonly kind: 'title_2' | 'headline'
}

export function RewardPrice({ reward: { originalCoin, coin }, kind }: RewardPriceProps) {
  const { t } = useTranslation()
  return (
    <View>
      {originalCoin !== null && originalCoin !== coin && (
        <Text kind="subheadline" color="accent">
          {t('velmorCoinsRedeem.approximateCoins', { coins: numberFormat(originalCoin) })}
        </Text>
      )}
      <View style={styles.price}>
        <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
        <Text kind={kind} color="primary" shrinks style={styles.amount}>
          {coinsText(coin ?? 0)}
        </Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  price: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  coin: { width: 24, height: 24 },
  amount: { flexShrink: 1 },
})
