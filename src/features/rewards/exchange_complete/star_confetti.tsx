import { useEffect, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import Svg, { Path } from 'react-native-svg'
import { nativeDriver, useReducedMotion } from '../../../ui/motion'

export function StarConfetti() {
  const isMotionReduced = useReducedMotion()
  return isMotionReduced ? null : <Stars />
}

function Stars() {
  const [stars] = useState(makeStars)
  const [time] = useState(() => new Animated.Value(0))
  useEffect(() => {
    const flight = Animated.timing(time, {
      toValue: TOTAL_DURATION,
      duration: TOTAL_DURATION,
      easing: Easing.linear,
      ...nativeDriver,
    })
    flight.start()
    return () => flight.stop()
  }, [time])
  return (
    <View style={styles.source} aria-hidden>
      {stars.map(({ key, size, color, start, path }) => {
        const inputRange = path.map((_, step) => start + step * KEYFRAME_INTERVAL)
        const animate = (outputRange: number[]) => time.interpolate({ inputRange, outputRange, extrapolate: 'clamp' })
        const opacity = time.interpolate({
          inputRange: [start, start + 1, start + FLIGHT_DURATION - 500, start + FLIGHT_DURATION],
          outputRange: [0, 1, 1, 0],
          extrapolate: 'clamp',
        })
        const transform = [
          { translateX: animate(path.map(({ x }) => x)) },
          { translateY: animate(path.map(({ y }) => y)) },
        ]
        return (
          <Animated.View key={key} style={[styles.star, { opacity, transform }]}>
            <Svg width={size} height={size}>
              <Path d={drawStar(size)} fill={color} />
            </Svg>
          </Animated.View>
        )
      })}
    </View>
  )
}

// All times are in milliseconds.
const BURST_INTERVAL = 833
const FLIGHT_DURATION = 2500
const KEYFRAME_INTERVAL = 125
const BURSTS = 6
const TOTAL_DURATION = (BURSTS - 1) * BURST_INTERVAL + FLIGHT_DURATION
const STARS_PER_BURST = 10
const palette = ['#4CAF50', '#2196F3', '#E91E63', '#FF9800', '#9C27B0']

function makeStars() {
  return Array.from({ length: BURSTS * STARS_PER_BURST }, (_, index) => ({
    key: index,
    size: randomBetween(20, 30),
    color: palette[index % palette.length],
    start: Math.floor(index / STARS_PER_BURST) * BURST_INTERVAL,
    path: flightPath(randomBetween(0, 2 * Math.PI), randomBetween(5, 20)),
  }))
}

const randomBetween = (min: number, max: number): number => min + Math.random() * (max - min)

function flightPath(direction: number, force: number): { readonly x: number; readonly y: number }[] {
  const path = [{ x: 0, y: 0 }]
  let [x, y, speedX, speedY] = [0, 0, Math.cos(direction) * force, Math.sin(direction) * force]
  const framesPerKeyframe = (KEYFRAME_INTERVAL / 1000) * 60
  for (let frame = 1; path.length <= FLIGHT_DURATION / KEYFRAME_INTERVAL; frame += 1) {
    speedX *= 1 - DRAG
    speedY = speedY * (1 - DRAG) + GRAVITY
    x += speedX
    y += speedY
    if (frame >= path.length * framesPerKeyframe) path.push({ x, y })
  }
  return path
}
const DRAG = 0.05
const GRAVITY = 0.2

function drawStar(width: number): string {
  const outer = width / 2
  const inner = outer / 2.5
  const corners = Array.from({ length: 10 }, (_, corner) => {
    const distance = corner % 2 === 0 ? outer : inner
    const angle = (corner * Math.PI) / 5
    return `${outer + distance * Math.cos(angle)} ${outer + distance * Math.sin(angle)}`
  })
  return `M${corners.join('L')}Z`
}

const styles = StyleSheet.create({
  source: { position: 'absolute', top: 100, left: '50%', pointerEvents: 'none' },
  star: { position: 'absolute', marginLeft: -12 },
})
