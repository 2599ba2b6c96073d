import { LinearGradient } from 'expo-linear-gradient'
import Star from 'lucide-react-native/icons/star'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import type { CarePackage } from '../../../session/care_package'
import { leftToRight } from '../../../ui/gradient'
import { getPackageTextColors } from '../../../ui/packages/package_styles'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'

interface WrapBannerProps {
  readonly isShown: boolean
  readonly carePackage: CarePackage
  readonly borderRadius?: number
  readonly style?: StyleProp<ViewStyle>
  readonly children: ReactNode
}

/** Marks a recommended offer with a frame and a ribbon in the colors of the package. */
export function WrapBanner({ isShown, carePackage, borderRadius = 16, style, children }: WrapBannerProps) {
  const { t } = useTranslation()
  if (!isShown) return <View style={style}>{children}</View>
  return (
    <LinearGradient
      colors={getPackageTextColors(carePackage)}
      {...leftToRight}
      style={[styles.frame, { borderRadius: borderRadius + 1 }, style]}
    >
      <View style={styles.ribbon}>
        <LabelWithStar label={t('careComponent.packageSubscribeCard.recommendedLabel')} />
      </View>
      {children}
    </LinearGradient>
  )
}

export function MostPopularLabel() {
  const { t } = useTranslation()
  return (
    <LinearGradient colors={getPackageTextColors('standard')} {...leftToRight} style={styles.pill}>
      <LabelWithStar label={t('careComponent.packageSubscribeCard.mostPopularLabel')} />
    </LinearGradient>
  )
}

function LabelWithStar({ label }: { readonly label: string }) {
  return (
    <>
      <Star size={12} color={colors.onPrimary} fill={colors.onPrimary} aria-hidden />
      <Text kind="caption_bold" color="onPrimary" shrinks style={styles.label}>
        {label}
      </Text>
    </>
  )
}

const row = { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xs } as const

const styles = StyleSheet.create({
  frame: { padding: 1 },
  ribbon: { ...row, minHeight: 28 },
  label: { flexShrink: 1 },
  pill: {
    ...row,
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: space.s,
    paddingVertical: 1,
    borderRadius: radius.round,
  },
})
