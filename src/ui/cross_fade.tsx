import { type ReactNode, useEffect, useRef, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { HasteGuard } from './haste_guard'
import { useNativeDriver, useReducedMotion } from './motion'

const DURATION = 200

interface Content {
  /** Another name is another content. */
  readonly name: string
  readonly children: ReactNode
}

/** Fades from one content to the next. What is going hears no more taps, and what has only just come none in haste. */
export function CrossFade({ name, children }: Content) {
  const duration = useReducedMotion() ? 0 : DURATION
  const last = useRef<Content>({ name, children })
  const [leaving, setLeaving] = useState<Content | null>(null)
  if (last.current.name !== name && duration > 0) setLeaving(last.current)
  last.current = { name, children }

  useEffect(() => {
    if (!leaving) return
    const timer = setTimeout(() => setLeaving(null), duration)
    return () => clearTimeout(timer)
  }, [leaving, duration])

  const layers = leaving && leaving.name !== name ? [leaving, last.current] : [last.current]
  return (
    <View style={styles.place}>
      {layers.map((layer) => (
        <Layer key={layer.name} duration={duration} isLeaving={layer.name !== name}>
          {layer.children}
        </Layer>
      ))}
      <HasteGuard view={name} />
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
    Animated.timing(opacity, { toValue: isLeaving ? 0 : 1, duration, useNativeDriver }).start()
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

const styles = StyleSheet.create({ place: { flex: 1 } })
