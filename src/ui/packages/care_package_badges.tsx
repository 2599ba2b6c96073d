import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { type CarePackage, carePackageNameText } from '../../session/care_package'
import { GradientText, leftToRight } from '../gradient'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { AppBoxDecoration, colors, space, touchTarget } from '../theme'
import { getPackageTextColors } from './package_styles'

interface PackageTitleProps {
  readonly carePackage: CarePackage | null
  readonly fontSize?: number
}

export function CarePackageTitle({ carePackage, fontSize = 16 }: PackageTitleProps) {
  return (
    <GradientText kind="headline" gradient={getPackageTextColors(carePackage)} style={{ fontSize }}>
      {nameOf(carePackage)}
    </GradientText>
  )
}

interface PackageLabelProps {
  readonly carePackage: CarePackage | null
  readonly width?: number
  readonly onTap?: () => void
}

export function CarePackageLabel({ carePackage, width, onTap }: PackageLabelProps) {
  const { t } = useTranslation()
  const label = carePackage ? nameOf(carePackage) : t('carePackageCard.noSubscription')
  const gradient = carePackage ? getPackageTextColors(carePackage) : ([colors.field, colors.field] as const)
  const view = (
    <LinearGradient colors={gradient} {...leftToRight} style={[styles.label, { width }]}>
      <Text kind="caption_bold" color={carePackage ? 'onPrimary' : 'textSoft'} lines={1}>
        {label}
      </Text>
    </LinearGradient>
  )
  if (!onTap) return view
  return (
    <Tappable role="button" aria-label={label} onPress={onTap} style={styles.tappable} testID="care_package_label">
      {view}
    </Tappable>
  )
}

export function CarePackageCardWidget({
  carePackage,
  onPressed,
}: {
  readonly carePackage: CarePackage | null
  readonly onPressed: () => void
}) {
  const { t } = useTranslation()
  return (
    <Tappable role="button" onPress={onPressed} style={styles.card} testID="care_package_card">
      <CarePackageTitle carePackage={carePackage} />
      <Text kind="footnote" color="primary" style={styles.link}>
        {t('careComponent.packageCard.moreDetail')}
      </Text>
    </Tappable>
  )
}

const nameOf = (carePackage: CarePackage | null): string => `CARE ${carePackageNameText(carePackage)}`

const styles = StyleSheet.create({
  label: { height: 24, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 6, borderRadius: 6 },
  tappable: { minHeight: touchTarget, justifyContent: 'center' },
  card: { ...AppBoxDecoration.card, paddingHorizontal: space.m, paddingVertical: 12 },
  link: { textDecorationLine: 'underline' },
})
