import { useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'
import { useNativeDriver, useReducedMotion } from '../../../ui/motion'

/** Stars burst out of the upper middle of the screen, and fall. */
export function StarConfetti() {
  const isStill = useReducedMotion()
  return isStill ? null : <Stars />
}

function Stars() {
  const [stars] = useState(makeStars)
  const [time] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const flight = Animated.timing(time, { toValue: END, duration: END, easing: Easing.linear, useNativeDriver })
    flight.start()
    return () => flight.stop()
  }, [time])
  return (
    <View style={styles.source} aria-hidden>
      {stars.map(({ key, size, colour, start, path }) => {
        const inputRange = path.map((_, step) => start + step * STEP)
        const along = (outputRange: number[]) => time.interpolate({ inputRange, outputRange, extrapolate: 'clamp' })
        const opacity = time.interpolate({
          inputRange: [start, start + 1, start + FLIGHT - 500, start + FLIGHT],
          outputRange: [0, 1, 1, 0],
          extrapolate: 'clamp',
        })
        const transform = [{ translateX: along(path.map(({ x }) => x)) }, { translateY: along(path.map(({ y }) => y)) }]
        return (
          <Animated.View key={key} style={[styles.star, { opacity, transform }]}>
            <Svg width={size} height={size}>
              <Path d={drawStar(size)} fill={colour} />
            </Svg>
          </Animated.View>
        )
      })}
    </View>
  )
}

/** In milliseconds: between two bursts, of one star, between two points of its way, of all. */
const BURST_EVERY = 833
const FLIGHT = 2500
const STEP = 125
const BURSTS = 6
const END = (BURSTS - 1) * BURST_EVERY + FLIGHT
const STARS_PER_BURST = 10
const palette = ['#4CAF50', '#2196F3', '#E91E63', '#FF9800', '#9C27B0']

function makeStars() {
  return Array.from({ length: BURSTS * STARS_PER_BURST }, (_, index) => ({
    key: index,
    size: between(20, 30),
    colour: palette[index % palette.length],
    start: Math.floor(index / STARS_PER_BURST) * BURST_EVERY,
    path: fly(between(0, 2 * Math.PI), between(5, 20)),
  }))
}

const between = (least: number, most: number): number => least + Math.random() * (most - least)

/** Where a star is at each step: air slows it down, and its weight pulls. */
function fly(direction: number, force: number): { readonly x: number; readonly y: number }[] {
  const path = [{ x: 0, y: 0 }]
  let [x, y, across, down] = [0, 0, Math.cos(direction) * force, Math.sin(direction) * force]
  const framesPerStep = (STEP / 1000) * 60
  for (let frame = 1; path.length <= FLIGHT / STEP; frame += 1) {
    across *= 1 - DRAG
    down = down * (1 - DRAG) + GRAVITY
    x += across
    y += down
    if (frame >= path.length * framesPerStep) path.push({ x, y })
  }
  return path
}
const DRAG = 0.05
const GRAVITY = 0.2

/** The outline of a star with five points, as wide as its square. */
function drawStar(width: number): string {
  const outer = width / 2
  const inner = outer / 2.5
  const corners = Array.from({ length: 10 }, (_, corner) => {
    const reach = corner % 2 === 0 ? outer : inner
    const angle = (corner * Math.PI) / 5
    return `${outer + reach * Math.cos(angle)} ${outer + reach * Math.sin(angle)}`
  })
  return `M${corners.join('L')}Z`
}

const styles = StyleSheet.create({
  source: { position: 'absolute', top: 100, left: '50%', pointerEvents: 'none' },
  star: { position: 'absolute', marginLeft: -12 },
})
