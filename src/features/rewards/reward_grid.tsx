import Gift from 'lucide-react-native/icons/gift'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import type { Reward } from '../../api/rewards/reward'
import { numberFormat } from '../../core/number_format'
import { analyticsRepository } from '../../telemetry/analytics_repository'
import { Icon } from '../../ui/icon'
import { push } from '../../ui/navigation/navigation'
import { NetworkImage } from '../../ui/pictures/network_image'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colors, radius, space } from '../../ui/theme'
import { coinsText } from './coins_text'
import { analyticsOf, missingCoins } from './reward_values'

interface RewardGridProps {
  readonly rewards: readonly Reward[]
  readonly coinAmount: number | null
  readonly onReturn: () => void
}

export function RewardGrid({ rewards, coinAmount, onReturn }: RewardGridProps) {
  const { t } = useTranslation()
  const { width } = useWindowDimensions()
  const cell = { width: width < 960 ? '50%' : '33.33%' } as const
  return (
    <View style={styles.section}>
      <Text kind="headline" isHeader>
        {t('velmorCoinsRedeem.RedeemCoinsForExclusiveRewards')}
      </Text>
      {rewards.length === 0 ? (
        <View style={styles.empty}>
          <Gift size={32} color={colors.primary} aria-hidden />
          <Text kind="subheadline" color="textSoft" centered>
            {t('velmorCoinsRedeem.noRewards')}
          </Text>
        </View>
      ) : (
        <View role="list" style={styles.grid}>
          {rewards.map((reward, index) => (
            <View key={reward.id ?? `at ${index}`} role="listitem" style={[styles.cell, cell]}>
              <VerticalCardRewardWidget
                reward={reward}
                missing={missingCoins(reward, coinAmount)}
                onReturn={onReturn}
              />
            </View>
          ))}
        </View>
      )}
    </View>
  )
}

interface VerticalCardRewardProps extends Pick<RewardGridProps, 'onReturn'> {
  readonly reward: Reward
  readonly missing: number
}

function VerticalCardRewardWidget({ reward, missing, onReturn }: VerticalCardRewardProps) {
  const { t } = useTranslation()
  const { id, title, thumbnail, price } = reward
  const cost = coinsText(price ?? 0)
  const hint = missing > 0 ? t('velmorCoinsRedeem.needAnotherCoins', { coins: numberFormat(missing) }) : null

  async function open(): Promise<void> {
    void analyticsRepository.logEvent('tap_redeem_button', analyticsOf(reward))
    await push('/reward-detail-page', { id: id ?? undefined })
    onReturn()
  }
  return (
    <Tappable
      role="button"
      aria-label={[title, cost, hint, t('velmorCoinsRedeem.redeem')].filter(Boolean).join(', ')}
      onPress={() => void open()}
      style={styles.card}
    >
      <View style={styles.picture}>
        <NetworkImage url={thumbnail} width="100%" height="100%" />
      </View>
      <View style={styles.texts}>
        <Text kind="subheadline" lines={2} style={styles.title}>
          {title ?? ''}
        </Text>
        <Text kind="headline" color="accent">
          {cost}
        </Text>
        {hint && (
          <Text kind="caption" color="danger">
            {hint}
          </Text>
        )}
        <View style={styles.redeem}>
          <Text kind="caption_bold" color="onPrimary">
            {t('velmorCoinsRedeem.redeem')}
          </Text>
          <Icon name="forward" size={14} color={colors.onPrimary} />
        </View>
      </View>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  section: { gap: 12 },
  empty: { alignItems: 'center', gap: space.s, padding: space.l, borderRadius: 16, backgroundColor: colors.field },
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -6 },
  cell: { padding: 6 },
  card: {
    flex: 1,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  picture: { height: 140, backgroundColor: colors.field },
  texts: { flex: 1, gap: 2, padding: 12 },
  title: { flexGrow: 1 },
  redeem: {
    minHeight: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    marginTop: 6,
    borderRadius: radius.round,
    backgroundColor: colors.accent,
  },
})
