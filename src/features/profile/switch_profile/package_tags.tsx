import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { type Gradient, leftToRight } from '../../../ui/gradient'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { getPackageColors } from '../../../ui/packages/package_styles'
import { Text } from '../../../ui/text'
import type { Profile } from './switch_profile_bloc'

export function PackageTags({ profile }: { readonly profile: Profile }) {
  const { t } = useTranslation()
  const { carePackage, kitId, isPremium, packageName } = profile
  const dnaLabel = `DNA ${packageName ?? (isPremium ? 'Premium' : 'Standard')}`
  return (
    <View style={styles.tags}>
      <CarePackageLabel carePackage={carePackage} width={110} />
      <Tag
        label={kitId === null ? t('switchProfilePage.noDNAResult') : dnaLabel}
        frame={kitId === null ? gray : getPackageColors(isPremium ? 'gold' : 'standard')}
      />
    </View>
  )
}

const gray: Gradient = ['#808082', '#808082']

function Tag({ label, frame }: { readonly label: string; readonly frame: Gradient }) {
  return (
    <LinearGradient colors={frame} {...leftToRight} style={styles.frame}>
      <View style={styles.inside}>
        <Text kind="caption_bold" lines={1}>
          {label}
        </Text>
      </View>
    </LinearGradient>
  )
}

const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 6, rowGap: 8 },
  frame: { minWidth: 110, height: 24, padding: 1.5, borderRadius: 6 },
  inside: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: 4.5,
    backgroundColor: '#FFFFFF',
  },
})
