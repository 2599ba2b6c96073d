import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, touchTarget } from '../../../ui/theme'

interface ClaimButtonProps {
  readonly isClaimed: boolean
  /** Name of the coupon, for screen readers. */
  readonly name: string
  readonly onPress?: () => void
}

export function CouponClaimButton({ isClaimed, name, onPress }: ClaimButtonProps) {
  const { t } = useTranslation()
  const label = t(isClaimed ? 'marketplaceMyCouponsPage.useCoupon' : 'marketplaceMyCouponsPage.claimCoupon')
  return (
    <Tappable
      role="button"
      aria-label={`${label}, ${name}`}
      aria-disabled={!onPress}
      disabled={!onPress}
      isSpending={isClaimed}
      onPress={onPress}
      style={[styles.touchArea, !onPress && styles.disabled]}
    >
      <View style={[styles.button, isClaimed ? styles.outlined : styles.filled]}>
        <Text kind="caption_bold" color={isClaimed ? 'accent' : 'onPrimary'} lines={1}>
          {label}
        </Text>
      </View>
    </Tappable>
  )
}

export function CouponDisabledButton({ text }: { readonly text: string }) {
  return (
    <View style={styles.touchArea}>
      <View style={[styles.button, styles.gray]}>
        <Text kind="caption_bold" color="textSoft" lines={1}>
          {text}
        </Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  touchArea: { minHeight: touchTarget, flexShrink: 0, justifyContent: 'center' },
  button: {
    minWidth: 64,
    minHeight: 28,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: radius.s,
  },
  filled: { backgroundColor: colors.accent, borderColor: colors.accent },
  outlined: { backgroundColor: colors.surface, borderColor: colors.accent },
  gray: { backgroundColor: colors.field, borderColor: colors.field },
  disabled: { opacity: 0.4 },
})
