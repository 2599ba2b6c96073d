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
  const part = clamp(currentCycle / Math.max(1, allCycle), 0, 1)
  const [shown] = useState(() => new Animated.Value(part))
  useEffect(() => {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(shown, { toValue: part, duration: 300, easing, useNativeDriver: false }).start()
  }, [shown, part])
  const width = shown.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'] })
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
