import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { Text } from '../text'
import { colors, space } from '../theme'

/** Shows a spinner after 300 ms, so that it doesn't flash during short loads. */
export function LoadingView() {
  const { t } = useTranslation()
  const [isSlow, setIsSlow] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), 300)
    return () => clearTimeout(timer)
  }, [])
  return (
    <View style={styles.centered}>
      {isSlow && <ActivityIndicator size="large" color={colors.primary} accessibilityLabel={t('dialog.pleaseWait')} />}
    </View>
  )
}

export function LoadFailedView({ onRetry }: { readonly onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <View style={styles.centered}>
      <Text centered>{t('app.screenNotLoaded')}</Text>
      <Button label={t('app.tryAgain')} onPress={onRetry} />
    </View>
  )
}

const styles = StyleSheet.create({
  centered: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.l,
    padding: space.l,
    backgroundColor: colors.background,
  },
})
