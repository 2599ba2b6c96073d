import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { Helix } from './helix'

const logo = require('../../../assets/images/full-logo-colour.png')

/** The logo between two strands of DNA that reach in from the edges of the screen. */
export function DNASplashView({ height }: { readonly height: number }) {
  const { width } = useWindowDimensions()
  const strandWidth = width > 700 ? 180 : 96
  return (
    <View style={[styles.band, { height }]}>
      {(['left', 'right'] as const).map((side) => (
        <View
          key={side}
          style={[
            styles.strand,
            { [side]: -strandWidth * 0.3, transform: [{ rotate: '-16deg' }, { scaleX: side === 'left' ? 1 : -1 }] },
          ]}
        >
          <Helix width={strandWidth} height={height * 1.2} />
        </View>
      ))}
      <Image source={logo} alt="Velmor" resizeMode="contain" style={{ width: width / 2, height: width / 6 }} />
    </View>
  )
}

const styles = StyleSheet.create({
  band: { width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  strand: { position: 'absolute' },
})
