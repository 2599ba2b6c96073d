import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { DNASplashView } from '../features/onboarding/dna_splash_view'
import { AppConfig } from '../session/build_settings'
import { Logo } from '../ui/pictures/logo'
import { colors } from '../ui/theme'

export function SplashPage() {
  const { height } = useWindowDimensions()
  return (
    <View style={styles.page}>
      <DNASplashView height={height}>
        {/* Same size as the logo on the native splash screen. */}
        <Logo app={AppConfig.appName} height={AppConfig.isCare ? 35.75 : 55.5} />
      </DNASplashView>
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: colors.surface } })
