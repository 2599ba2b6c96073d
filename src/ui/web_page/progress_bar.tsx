import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { colors } from '../theme'

export function ProgressBar({ progress }: { readonly progress: number }) {
  const { t } = useTranslation()
  const animatedProgress = useRef(new Animated.Value(progress)).current
  useEffect(() => {
    const easing = Easing.inOut(Easing.ease)
    Animated.timing(animatedProgress, { toValue: progress, duration: 200, easing, useNativeDriver: false }).start()
  }, [progress, animatedProgress])
  const width = animatedProgress.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] })
  return (
    <View
      style={styles.track}
      role="progressbar"
      aria-label={t('dialog.pleaseWait')}
      aria-valuemin={0}
      aria-valuemax={1}
      aria-valuenow={progress}
    >
      <Animated.View style={[styles.bar, { width }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  track: { height: 3, backgroundColor: colors.primarySoft },
  bar: { height: 3, backgroundColor: colors.primary },
})
