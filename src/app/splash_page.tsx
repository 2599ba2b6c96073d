import { Image, StyleSheet, View } from 'react-native'
import { colors } from '../ui/theme'

const mark = require('../../assets/brand/splash.png')

/** Shown while it is decided who uses the app. */
export function SplashPage() {
  return (
    <View style={styles.page}>
      <Image source={mark} style={styles.mark} alt="Velmor" />
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.surface },
  mark: { width: 160, height: 160 },
})
