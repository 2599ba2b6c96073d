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
import { nativeDriver } from '../motion'

interface PagerProps {
  readonly width?: number
  readonly index: number
  /** Must change `index` to the new page. */
  readonly onSwipe: (index: number) => void
  readonly children: readonly ReactNode[]
}

export function Pager({ width: ownWidth, index, onSwipe, children }: PagerProps) {
  const screen = useWindowDimensions()
  const width = ownWidth ?? screen.width
  const lastIndex = children.length - 1
  const [position] = useState(() => new Animated.Value(index))
  const latest = useRef({ index, lastIndex, width, onSwipe })
  latest.current = { index, lastIndex, width, onSwipe }

  useEffect(() => moveTo(position, index), [position, index])

  const [swipe] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) => Math.abs(dx) > 8 && Math.abs(dx) > Math.abs(dy),
      onPanResponderTerminationRequest: () => false,
      onPanResponderMove: (_, { dx }) => {
        const { index, lastIndex, width } = latest.current
        position.setValue(clamp(index - dx / width, 0, lastIndex))
      },
      onPanResponderRelease: (_, { dx, vx }) => {
        const { index, lastIndex, width, onSwipe } = latest.current
        const isFarOrFast = Math.abs(dx) > width / 3 || Math.abs(vx) > 0.3
        const target = isFarOrFast ? clamp(index - Math.sign(dx), 0, lastIndex) : index
        if (target === index) moveTo(position, index)
        else onSwipe(target)
      },
      onPanResponderTerminate: () => moveTo(position, latest.current.index),
    }),
  )

  const translateX = position.interpolate({ inputRange: [0, 1], outputRange: [0, -width] })
  return (
    <View style={[styles.frame, frameInBrowser]} {...swipe.panHandlers}>
      <Animated.View style={[styles.row, animatedRow, { width: width * children.length, transform: [{ translateX }] }]}>
        {children.map((page, pageIndex) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the order of the pages never changes
          <View key={pageIndex} style={{ width }} aria-hidden={pageIndex !== index}>
            <Layer isInactive={pageIndex !== index}>{page}</Layer>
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
    ...nativeDriver,
  }).start()
}

/** Stops browsers from going back when the user swipes, and from scrolling to hidden pages. */
const frameInBrowser = (Platform.OS === 'web' ? { touchAction: 'pan-y', overflow: 'clip' } : {}) as ViewStyle
/** Makes the animation faster in browsers. */
const animatedRow = { willChange: 'transform' } as ViewStyle

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden', userSelect: 'none' },
  row: { flex: 1, flexDirection: 'row' },
})
