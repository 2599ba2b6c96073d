import { useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { colors } from '../theme'

interface PageIndicatorProps {
  readonly index: number
  readonly count: number
  readonly label: string
}

export function PageIndicatorWidget({ index, count, label }: PageIndicatorProps) {
  return (
    <View style={styles.row} accessible accessibilityRole="image" aria-label={label} accessibilityLiveRegion="polite">
      {Array.from({ length: count }, (_, dotIndex) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the order of the dots never changes
        <Dot key={dotIndex} isCurrent={dotIndex === index} />
      ))}
    </View>
  )
}

function Dot({ isCurrent }: { readonly isCurrent: boolean }) {
  const [size] = useState(() => new Animated.Value(isCurrent ? 1 : 0))
  useEffect(() => {
    Animated.timing(size, {
      toValue: isCurrent ? 1 : 0,
      duration: 300,
      easing: Easing.inOut(Easing.ease),
      useNativeDriver: false, // the native driver can't animate widths
    }).start()
  }, [size, isCurrent])
  const width = size.interpolate({ inputRange: [0, 1], outputRange: [8, 30] })
  const backgroundColor = size.interpolate({ inputRange: [0, 1], outputRange: [colors.border, colors.primary] })
  return <Animated.View style={[styles.dot, { width, backgroundColor }]} />
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center' },
  dot: { height: 8, borderRadius: 8, marginHorizontal: 5 },
})
