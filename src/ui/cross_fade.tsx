import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { DoubleTapGuard } from './double_tap_guard'
import { nativeDriver, useReducedMotion } from './motion'

const DURATION = 200

interface Content {
  /** The fade starts when the name changes. */
  readonly name: string
  readonly children: ReactNode
}

export function CrossFade({ name, children }: Content) {
  const duration = useReducedMotion() ? 0 : DURATION
  const latest = useRef<Content>({ name, children })
  const [leaving, setLeaving] = useState<Content | null>(null)
  if (latest.current.name !== name && duration > 0) setLeaving(latest.current)
  latest.current = { name, children }

  useEffect(() => {
    if (!leaving) return
    const timer = setTimeout(() => setLeaving(null), duration)
    return () => clearTimeout(timer)
  }, [leaving, duration])

  const layers = leaving && leaving.name !== name ? [leaving, latest.current] : [latest.current]
  return (
    <View style={styles.container}>
      {layers.map((layer) => (
        <Layer key={layer.name} duration={duration} isLeaving={layer.name !== name}>
          {layer.children}
        </Layer>
      ))}
      <DoubleTapGuard view={name} />
    </View>
  )
}

interface LayerProps {
  readonly duration: number
  readonly isLeaving: boolean
  readonly children: ReactNode
}

function Layer({ duration, isLeaving, children }: LayerProps) {
  const [opacity] = useState(() => new Animated.Value(duration ? 0 : 1))
  useEffect(() => {
    Animated.timing(opacity, { toValue: isLeaving ? 0 : 1, duration, ...nativeDriver }).start()
  }, [opacity, duration, isLeaving])
  return (
    <Animated.View
      aria-hidden={isLeaving}
      style={[StyleSheet.absoluteFill, { opacity, pointerEvents: isLeaving ? 'none' : 'auto' }]}
    >
      {children}
    </Animated.View>
  )
}

const styles = StyleSheet.create({ container: { flex: 1 } })
