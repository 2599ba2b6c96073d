import { type ReactNode, useRef, useState } from 'react'
import { ActivityIndicator, type GestureResponderEvent, StyleSheet, View, type ViewProps } from 'react-native'
import { clamp } from '../core/clamp'

interface RefreshControlProps extends ViewProps {
  readonly refreshing: boolean
  readonly onRefresh?: () => void
  readonly tintColor?: string
  /** The scrolling view around which it lies. */
  readonly children?: ReactNode
}

/** So far the finger draws the content down before it loads anew, in points. */
const ENOUGH = 70

/** Browsers scroll, but know no pulling down: here the content follows the finger at its upper end. */
export function RefreshControl({ refreshing, onRefresh, tintColor, children, ...view }: RefreshControlProps) {
  const frame = useRef<View>(null)
  const start = useRef<number | null>(null)
  // The finger can leave before its last movement has been rendered.
  const latest = useRef(0)
  const [pulled, setPulled] = useState(0)

  const isAtTop = () => {
    const [scroller] = (frame.current as unknown as HTMLElement).children
    return (scroller?.scrollTop ?? 0) <= 0
  }
  const pull = (distance: number) => {
    latest.current = distance
    setPulled(distance)
  }
  const begin = (event: GestureResponderEvent) => {
    start.current = isAtTop() && !refreshing ? heightOf(event) : null
  }
  const follow = (event: GestureResponderEvent) => {
    if (start.current !== null) pull(clamp((heightOf(event) - start.current) / 2, 0, ENOUGH))
  }
  const end = () => {
    if (latest.current >= ENOUGH) onRefresh?.()
    start.current = null
    pull(0)
  }

  const room = refreshing ? ENOUGH : pulled
  return (
    <View {...view} ref={frame} onTouchStart={begin} onTouchMove={follow} onTouchEnd={end} onTouchCancel={end}>
      {children}
      {room > 0 && (
        <View style={[styles.sign, { height: room }]} testID="refreshing">
          <ActivityIndicator color={tintColor} animating={refreshing} hidesWhenStopped={false} />
        </View>
      )}
    </View>
  )
}

const heightOf = ({ nativeEvent }: GestureResponderEvent): number => nativeEvent.touches[0]?.pageY ?? 0

const styles = StyleSheet.create({
  sign: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
})
