import { type ReactNode, useEffect, useRef, useState } from 'react'
import {
  Animated,
  Easing,
  PanResponder,
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { clamp } from '../../core/clamp'
import { Layer } from '../../platform/layer'
import { useNativeDriver } from '../motion'

interface PagerProps {
  /** Of each page; by default that of the screen. */
  readonly width?: number
  /** The page in view. */
  readonly index: number
  /** A finger or the mouse has brought another page into view. */
  readonly onSwipe: (index: number) => void
  readonly children: readonly ReactNode[]
}

/** Pages side by side, each one in view. A screen reader meets only the one in view. */
export function Pager({ width: ownWidth, index, onSwipe, children }: PagerProps) {
  const screen = useWindowDimensions()
  const width = ownWidth ?? screen.width
  const last = children.length - 1
  const [position] = useState(() => new Animated.Value(index))
  const latest = useRef({ index, last, width, onSwipe })
  latest.current = { index, last, width, onSwipe }

  useEffect(() => moveTo(position, index), [position, index])

  const [swipe] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => Math.abs(dx) > 8 && Math.abs(dx) > Math.abs(dy),
      onPanResponderTerminationRequest: () => false,
      onPanResponderMove: (_, { dx }) => {
        const { index, last, width } = latest.current
        position.setValue(clamp(index - dx / width, 0, last))
      },
      onPanResponderRelease: (_, { dx, vx }) => {
        const { index, last, width, onSwipe } = latest.current
        const isFarOrFast = Math.abs(dx) > width / 3 || Math.abs(vx) > 0.3
        const target = isFarOrFast ? clamp(index - Math.sign(dx), 0, last) : index
        if (target === index) moveTo(position, index)
        else onSwipe(target)
      },
      onPanResponderTerminate: () => moveTo(position, latest.current.index),
    }),
  )

  const translateX = position.interpolate({ inputRange: [0, 1], outputRange: [0, -width] })
  return (
    <View style={[styles.frame, swiped]} {...swipe.panHandlers}>
      <Animated.View style={[styles.row, moved, { width: width * children.length, transform: [{ translateX }] }]}>
        {children.map((page, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: pages have no other name than their place
          <View key={place} style={{ width }} aria-hidden={place !== index}>
            <Layer isCovered={place !== index}>{page}</Layer>
          </View>
        ))}
      </Animated.View>
    </View>
  )
}

function moveTo(position: Animated.Value, index: number): void {
  Animated.timing(position, {
    toValue: index,
    duration: 300,
    easing: Easing.inOut(Easing.ease),
    useNativeDriver,
  }).start()
}

/** Browsers would take a swipe to the side for a way back, and scroll to the next page whatever is to be seen of it. */
const swiped = (Platform.OS === 'web' ? { touchAction: 'pan-y', overflow: 'clip' } : {}) as ViewStyle
/** They draw the pages once, not for each step of the way. */
const moved = { willChange: 'transform' } as ViewStyle

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  row: { flex: 1, flexDirection: 'row' },
})
