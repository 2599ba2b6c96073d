import { LinearGradient } from 'expo-linear-gradient'
import { StyleSheet, View } from 'react-native'
import { carePackageNameText } from '../../../session/care_package'
import { across, type Gradient } from '../../../ui/gradient'
import { getPackageColors } from '../../../ui/packages/package_looks'
import { Text } from '../../../ui/text'
import type { Profile } from './switch_profile_bloc'

/** The Care package of a person, and the DNA test. */
export function PackageTags({ profile }: { readonly profile: Profile }) {
  const { carePackage, kitId, isPremium, packageName } = profile
  const dnaLabel = `DNA ${packageName ?? (isPremium ? 'Premium' : 'Standard')}`
  return (
    <View style={styles.tags}>
      <Tag
        label={carePackage ? `CARE ${carePackageNameText(carePackage)}` : 'No subscription'}
        frame={carePackage ? getPackageColors(carePackage) : grey}
      />
      <Tag
        label={kitId === null ? 'No DNA result' : dnaLabel}
        frame={kitId === null ? grey : getPackageColors(isPremium ? 'gold' : 'standard')}
      />
    </View>
  )
}

const grey: Gradient = ['#808082', '#808082']

function Tag({ label, frame }: { readonly label: string; readonly frame: Gradient }) {
  return (
    <LinearGradient colors={frame} {...across} style={styles.frame}>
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
  frame: { minWidth: 100, padding: 1.5, borderRadius: 6 },
  inside: { alignItems: 'center', paddingHorizontal: 8, borderRadius: 4.5, backgroundColor: '#FFFFFF' },
})
