import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { DNASplashView } from '../features/onboarding/dna_splash_view'
import { colors } from '../ui/theme'

/** Shown while it is decided who uses the app. */
export function SplashPage() {
  const { height } = useWindowDimensions()
  return (
    <View style={styles.page}>
      <DNASplashView height={height} />
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.surface } })
