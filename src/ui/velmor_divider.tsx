import { Image, StyleSheet, View } from 'react-native'
import { colors } from './theme'

export function VelmorDividerWidget() {
  return (
    <View style={styles.divider} aria-hidden>
      <View style={styles.line} />
      <Image source={require('../../assets/images/velmor_icon.png')} style={styles.mark} />
      <View style={styles.line} />
    </View>
  )
}

const styles = StyleSheet.create({
  divider: { width: 200, flexDirection: 'row', alignItems: 'center', gap: 10 },
  line: { flex: 1, height: 1, backgroundColor: colors.text },
  mark: { width: 23, height: 23 },
})
