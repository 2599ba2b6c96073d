import { useEffect, useRef, useState } from 'react'
import { Animated, Easing, StyleSheet, View } from 'react-native'
import { nativeDriver } from '../../../ui/motion'
import { Text } from '../../../ui/text'

export function ProgressRing({ percent, label }: { readonly percent: number; readonly label: string }) {
  const [animatedPercent] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(animatedPercent, {
      toValue: percent,
      duration: SECOND,
      easing: Easing.linear,
      ...nativeDriver,
    }).start()
  }, [animatedPercent, percent])
  const rotation = (...degrees: readonly [string, string, string]) => ({
    transform: [{ rotate: animatedPercent.interpolate({ inputRange: [0, 50, 100], outputRange: [...degrees] }) }],
  })
  return (
    <View
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.round(percent)}
      aria-valuemin={0}
      aria-valuemax={100}
      style={styles.ring}
    >
      <View style={[styles.circle, styles.track]} />
      {/* The right half of the ring shows the first 50 % of the progress, and the left half shows the rest. */}
      <View style={[styles.half, styles.right]}>
        <Animated.View style={[styles.wheel, styles.atRight, rotation('0deg', '180deg', '180deg')]}>
          <View style={styles.half}>
            <View style={styles.circle} />
          </View>
        </Animated.View>
      </View>
      <View style={styles.half}>
        <Animated.View style={[styles.wheel, rotation('0deg', '0deg', '180deg')]}>
          <View style={[styles.half, styles.right]}>
            <View style={[styles.circle, styles.atRight]} />
          </View>
        </Animated.View>
      </View>
      <View style={styles.wheel}>
        <View style={styles.end} />
      </View>
      <Animated.View style={[styles.wheel, rotation('0deg', '180deg', '360deg')]}>
        <View style={styles.end} />
      </Animated.View>
      <View style={[styles.wheel, styles.middle]} aria-hidden>
        <CountingNumber value={percent} />
      </View>
    </View>
  )
}

function CountingNumber({ value }: { readonly value: number }) {
  const [shown, setShown] = useState(value)
  const latest = useRef(value)
  useEffect(() => {
    const [start, startTime] = [latest.current, Date.now()]
    const timer = setInterval(() => {
      const part = Math.min(1, (Date.now() - startTime) / SECOND)
      latest.current = start + (value - start) * part
      setShown(latest.current)
      if (part === 1) clearInterval(timer)
    }, SECOND / 10)
    return () => clearInterval(timer)
  }, [value])
  return <Text kind="title_1">{`${shown.toFixed(shown === 100 ? 0 : 1)}%`}</Text>
}

const SECOND = 1000
const SIZE = 176
const LINE = 14

const styles = StyleSheet.create({
  ring: { width: SIZE, height: SIZE },
  wheel: { position: 'absolute', width: SIZE, height: SIZE },
  circle: {
    position: 'absolute',
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: LINE,
    borderColor: '#F6851F',
  },
  track: { borderColor: '#EEF1F1' },
  half: { position: 'absolute', width: SIZE / 2, height: SIZE, overflow: 'hidden' },
  right: { left: SIZE / 2 },
  atRight: { left: -SIZE / 2 },
  end: {
    position: 'absolute',
    left: (SIZE - LINE) / 2,
    width: LINE,
    height: LINE,
    borderRadius: LINE / 2,
    backgroundColor: '#F6851F',
  },
  middle: { alignItems: 'center', justifyContent: 'center' },
})
