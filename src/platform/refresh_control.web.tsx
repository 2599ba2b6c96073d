import { type ReactNode, useRef, useState } from 'react'
import { ActivityIndicator, type GestureResponderEvent, StyleSheet, View, type ViewProps } from 'react-native'
import { clamp } from '../core/clamp'

interface RefreshControlProps extends ViewProps {
  readonly refreshing: boolean
  readonly onRefresh?: () => void
  readonly tintColor?: string
  readonly children?: ReactNode
}

/** The list refreshes if the spinner area reaches this height. */
const REFRESH_HEIGHT = 70

/** Pull-to-refresh for browsers, because React Native supports it only on phones. */
export function RefreshControl({ refreshing, onRefresh, tintColor, children, ...view }: RefreshControlProps) {
  const frame = useRef<View>(null)
  const startY = useRef<number | null>(null)
  // `onTouchEnd` needs the latest height. `pulledHeight` may be outdated.
  const latestHeight = useRef(0)
  const [pulledHeight, setPulledHeight] = useState(0)

  const isAtTop = () => {
    const [scroller] = (frame.current as unknown as HTMLElement).children
    return (scroller?.scrollTop ?? 0) <= 0
  }
  const pullTo = (height: number) => {
    latestHeight.current = height
    setPulledHeight(height)
  }
  const onTouchStart = (event: GestureResponderEvent) => {
    startY.current = isAtTop() && !refreshing ? touchY(event) : null
  }
  const onTouchMove = (event: GestureResponderEvent) => {
    if (startY.current !== null) pullTo(clamp((touchY(event) - startY.current) / 2, 0, REFRESH_HEIGHT))
  }
  const onTouchEnd = () => {
    if (latestHeight.current >= REFRESH_HEIGHT) onRefresh?.()
    startY.current = null
    pullTo(0)
  }

  const spinnerHeight = refreshing ? REFRESH_HEIGHT : pulledHeight
  return (
    <View
      {...view}
      ref={frame}
      onTouchStart={onTouchStart}
      onTouchMove={onTouchMove}
      onTouchEnd={onTouchEnd}
      onTouchCancel={onTouchEnd}
    >
      {children}
      {spinnerHeight > 0 && (
        <View style={[styles.spinner, { height: spinnerHeight }]} testID="refreshing">
          <ActivityIndicator color={tintColor} animating={refreshing} hidesWhenStopped={false} />
        </View>
      )}
    </View>
  )
}

const touchY = ({ nativeEvent }: GestureResponderEvent): number => nativeEvent.touches[0]?.pageY ?? 0

const styles = StyleSheet.create({
  spinner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
})
