import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { useNativeDriver, useReducedMotion } from '../../../ui/motion'
import { colorStyles, colors } from '../../../ui/theme'

/** Lets its content rise into place, while confetti drifts out from behind it and stays. */
export function Celebration({ children }: { readonly children: ReactNode }) {
  const isStill = useReducedMotion()
  const [progress] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (isStill) return progress.setValue(1)
    const easing = Easing.out(Easing.back(1.2))
    const rising = Animated.timing(progress, { toValue: 1, duration: 900, delay: 150, easing, useNativeDriver })
    rising.start()
    return () => rising.stop()
  }, [progress, isStill])

  const between = (from: number, to: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, to] })
  return (
    <View style={styles.scene}>
      {pieces.map(({ x, y, degrees, colour, isRound }) => {
        const rotate = progress.interpolate({ inputRange: [0, 1], outputRange: ['0deg', `${degrees}deg`] })
        const transform = [{ translateX: between(0, x) }, { translateY: between(0, y) }, { rotate }]
        return (
          <Animated.View
            key={`${x} ${y}`}
            style={[styles.piece, isRound && styles.round, { backgroundColor: colour, transform }]}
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

/** Around the card, each at its own place. */
const pieces = [
  [-142, -128],
  [-152, -52],
  [-138, 30],
  [-150, 104],
  [-96, -168],
  [-30, -182],
  [44, -176],
  [104, -164],
  [144, -112],
  [152, -34],
  [140, 48],
  [150, 118],
  [-84, 172],
  [10, 184],
  [92, 170],
].map(([x = 0, y = 0], index) => ({
  x,
  y,
  degrees: index * 67,
  colour: palette[index % palette.length],
  isRound: index % 3 === 0,
}))

const styles = StyleSheet.create({
  scene: { alignItems: 'center', justifyContent: 'center', padding: 36 },
  piece: { position: 'absolute', width: 7, height: 14, borderRadius: 2 },
  round: { width: 9, height: 9, borderRadius: 5 },
})
