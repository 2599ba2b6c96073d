import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native'
import { Button } from './button'
import { colors, space, type } from './theme'

export function LoadingView() {
  return (
    <View style={styles.centred}>
      <ActivityIndicator size="large" color={colors.primary} />
    </View>
  )
}

/** For a screen whose code did not arrive. */
export function LoadFailedView({ onRetry }: { readonly onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.centred}>
      <Text style={[type.body, styles.text]}>{t('app.screenNotLoaded')}</Text>
      <Button label={t('app.tryAgain')} onPress={onRetry} />
    </View>
  )
}

const styles = StyleSheet.create({
  centred: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.l,
    padding: space.l,
    backgroundColor: colors.background,
  },
  text: { color: colors.text, textAlign: 'center' },
})
