import { LinearGradient } from 'expo-linear-gradient'
import Gift from 'lucide-react-native/icons/gift'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { leftToRight } from '../../../ui/gradient'
import { Icon } from '../../../ui/icon'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'

export function ReferYourFriends() {
  const { t } = useTranslation()
  function open(): void {
    void analyticsRepository.logEvent('tap_claim_rewards_button')
    void push('/referral-page')
  }
  return (
    <Tappable role="button" onPress={open} style={styles.button} testID="reportPage_referYourFriends">
      <LinearGradient colors={[colors.accent, '#A8380A']} {...leftToRight} style={styles.pill}>
        <Gift size={14} color={colors.onPrimary} aria-hidden />
        <Text kind="caption_bold" color="onPrimary">
          {t('button.referYourFriends')}
        </Text>
        <Icon name="forward" size={14} color={colors.onPrimary} />
      </LinearGradient>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  button: { minHeight: touchTarget, justifyContent: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: radius.round,
  },
})
