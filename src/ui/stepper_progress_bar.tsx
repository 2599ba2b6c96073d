import { useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { clamp } from '../core/clamp'
import { colors } from './theme'

interface StepperProgressBarProps {
  readonly height: number
  readonly allCycle: number
  readonly currentCycle: number
  readonly trackColor?: string
}

export function StepperProgressBarWidget({
  height,
  allCycle,
  currentCycle,
  trackColor = colors.field,
}: StepperProgressBarProps) {
  const progress = clamp(currentCycle / Math.max(1, allCycle), 0, 1)
  const [animatedProgress] = useState(() => new Animated.Value(progress))
  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(animatedProgress, { toValue: progress, duration: 300, easing, useNativeDriver: false }).start()
  }, [animatedProgress, progress])
  const width = animatedProgress.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] })
  return (
    <View
      role="progressbar"
      aria-label={`${currentCycle}/${allCycle}`}
      aria-valuemin={0}
      aria-valuemax={allCycle}
      aria-valuenow={currentCycle}
      style={[styles.track, { height, backgroundColor: trackColor }]}
    >
      <Animated.View style={[styles.progress, { height, width }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  track: { width: '100%', borderRadius: 8, overflow: 'hidden' },
  progress: { borderRadius: 8, backgroundColor: '#F6851F' },
})
