import { StyleSheet, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'

export function SettingBackground() {
  return (
    <View style={styles.ground} aria-hidden>
      <Svg width="100%" height={220} viewBox="0 0 390 220" preserveAspectRatio="xMidYMax slice">
        <Path d="M-40 220V120C40 60 120 76 190 112S330 160 430 84V220Z" fill="#F0F8F7" />
        <Path d="M-40 220V172C50 120 130 178 220 164S360 108 430 140V220Z" fill="#E3F3F0" />
      </Svg>
    </View>
  )
}

const styles = StyleSheet.create({
  ground: { position: 'absolute', left: 0, right: 0, bottom: 0, pointerEvents: 'none' },
})
