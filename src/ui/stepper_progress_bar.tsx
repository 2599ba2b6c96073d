import { StyleSheet, View } from 'react-native'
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
  return (
    <View
      role="progressbar"
      aria-label={`${currentCycle}/${allCycle}`}
      aria-valuemin={0}
      aria-valuemax={allCycle}
      aria-valuenow={currentCycle}
      style={[styles.track, { height, backgroundColor: trackColor }]}
    >
      <View style={[styles.progress, { height, width: `${part * 100}%` }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  track: { width: '100%', borderRadius: 8, overflow: 'hidden' },
  progress: { borderRadius: 8, backgroundColor: '#F6851F' },
})
