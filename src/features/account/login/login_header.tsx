import { Image, StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { Helix } from '../../onboarding'

/** The logo between two strands of DNA, and what the app promises. */
export function LoginHeader({ isCare }: { readonly isCare: boolean }) {
  const { logo, name, shape, promise } = isCare ? care : dna
  return (
    <View style={styles.header}>
      {(['left', 'right'] as const).map((side) => (
        <View
          key={side}
          style={[styles.strand, { [side]: -44, transform: [{ rotate: side === 'left' ? '14deg' : '-14deg' }] }]}
        >
          <Helix width={84} height={240} />
        </View>
      ))}
      <Image source={logo} alt={name} resizeMode="contain" style={{ width: LOGO_WIDTH, height: LOGO_WIDTH / shape }} />
      <Text kind="subheadline" color="textSoft" centred style={styles.promise}>
        {promise}
      </Text>
    </View>
  )
}

const LOGO_WIDTH = 200

// What the apps promise reads the same in every language.
const dna = {
  logo: require('../../../../assets/images/full-logo-colour.png'),
  name: 'Velmor',
  shape: 649 / 200,
  promise: 'Unlock the power in your DNA',
}
const care = {
  logo: require('../../../../assets/images/care-logo.png'),
  name: 'Velmor Care',
  shape: 1007 / 200,
  promise: 'PERSONALIZED VITAMINS FROM YOUR DNA',
}

const styles = StyleSheet.create({
  header: {
    height: 190,
    marginTop: -space.m,
    marginHorizontal: -space.m,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  strand: { position: 'absolute', top: -20 },
  promise: { width: 220, marginTop: space.s },
})
