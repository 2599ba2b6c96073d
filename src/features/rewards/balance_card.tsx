import { LinearGradient } from 'expo-linear-gradient'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { numberFormat } from '../../core/number_format'
import { Text } from '../../ui/text'
import { colors, space } from '../../ui/theme'

interface BalanceCardProps {
  readonly coinAmount: number | null | undefined
  readonly children?: ReactNode
}

export function BalanceCard({ coinAmount, children }: BalanceCardProps) {
  const { t } = useTranslation()
  return (
    <LinearGradient
      colors={['#0D8F85', colors.primary]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.card}
    >
      <View style={styles.texts}>
        <Text kind="subheadline" color="onPrimary">
          {t('profilePage.yourCoinsFromReferral')}
        </Text>
        <View style={styles.balance}>
          <Image source={require('../../../assets/images/coin.png')} alt="" style={styles.coin} />
          <Text kind="title_1" color="onPrimary" style={styles.amount} testID="coin_balance">
            {coinAmount == null ? '–' : numberFormat(coinAmount)}
          </Text>
        </View>
      </View>
      {children}
    </LinearGradient>
  )
}

const styles = StyleSheet.create({
  card: {
    minHeight: 112,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: 16,
    overflow: 'hidden',
  },
  texts: { flex: 1, gap: space.xs },
  balance: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  coin: { width: 32, height: 32 },
  amount: { flexShrink: 1 },
})
