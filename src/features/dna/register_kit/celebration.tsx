import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { nativeDriver, useReducedMotion } from '../../../ui/motion'
import { colorStyles, colors } from '../../../ui/theme'

export function Celebration({ children }: { readonly children: ReactNode }) {
  const isMotionReduced = useReducedMotion()
  const [progress] = useState(() => new Animated.Value(0))
  const [maxOffset, setMaxOffset] = useState({ x: 0, y: 0 })
  useEffect(() => {
    if (isMotionReduced) return progress.setValue(1)
    const easing = Easing.out(Easing.back(1.2))
    const rising = Animated.timing(progress, { toValue: 1, duration: 900, delay: 150, easing, ...nativeDriver })
    rising.start()
    return () => rising.stop()
  }, [progress, isMotionReduced])

  const between = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] })
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => setMaxOffset({ x: layout.width / 2 - 12, y: layout.height / 2 - 12 })}
      style={styles.scene}
    >
      {confetti.map(({ x, y, degrees, color, isRound }) => {
        const rotate = progress.interpolate({ inputRange: [0, 1], outputRange: ['0deg', `${degrees}deg`] })
        const transform = [
          { translateX: between(0, x * maxOffset.x) },
          { translateY: between(0, y * maxOffset.y) },
          { rotate },
        ]
        return (
          <Animated.View
            key={`${x} ${y}`}
            style={[styles.piece, isRound && styles.round, { backgroundColor: color, transform }]}
          />
        )
      })}
      <Animated.View style={{ transform: [{ translateY: between(24, 0) }, { scale: between(0.92, 1) }] }}>
        {children}
      </Animated.View>
    </View>
  )
}

const palette = [colorStyles.system_orange, colorStyles.system_turquoise, colors.primary, '#F3B93F', '#FFD2C5']

/** Final positions [x, y] of the confetti. 0 is the center of the view, and ±1 are its edges. */
const confetti = [
  [-0.94, -0.72],
  [-1, -0.3],
  [-0.92, 0.18],
  [-0.99, 0.6],
  [-0.62, -0.95],
  [-0.2, -1],
  [0.3, -0.97],
  [0.68, -0.93],
  [0.95, -0.62],
  [1, -0.18],
  [0.93, 0.28],
  [0.99, 0.68],
  [-0.55, 0.96],
  [0.06, 1],
  [0.6, 0.95],
].map(([x = 0, y = 0], index) => ({
  x,
  y,
  degrees: index * 67,
  color: palette[index % palette.length],
  isRound: index % 3 === 0,
}))

const styles = StyleSheet.create({
  scene: { alignItems: 'center', justifyContent: 'center', padding: 40 },
  piece: { position: 'absolute', width: 7, height: 14, borderRadius: 2 },
  round: { width: 9, height: 9, borderRadius: 5 },
})
