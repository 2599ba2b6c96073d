import { Animated, type DimensionValue, StyleSheet } from 'react-native'
import { useLoopingAnimation } from './motion'
import { colors, radius } from './theme'

interface TextPlaceholderProps {
  readonly width: DimensionValue
  readonly height: number
}

export function TextPlaceholder(size: TextPlaceholderProps) {
  const pulse = useLoopingAnimation('sway', 700)
  const opacity = pulse.interpolate({ inputRange: [0, 1], outputRange: [1, 0.4] })
  return <Animated.View style={[styles.bar, size, { opacity }]} testID="waiting_bar" />
}

const styles = StyleSheet.create({ bar: { borderRadius: radius.s, backgroundColor: colors.border } })
