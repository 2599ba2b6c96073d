import { useLayoutEffect, useRef } from 'react'
import {
  type AccessibilityActionEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import { clamp } from '../../core/clamp'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, touchTarget } from '../theme'

interface WheelProps {
  readonly label: string
  readonly values: readonly string[]
  readonly index: number
  readonly onChange: (index: number) => void
  readonly testID?: string
}

/** A scrolling column of values, as in a date picker. */
export function Wheel({ label, values, index, onChange, testID }: WheelProps) {
  const scroll = useRef<ScrollView>(null)
  const selectedIndex = useRef(index)
  const isScrolledByUser = useRef(false)

  function scrollToIndex(newIndex: number, animated = true): void {
    isScrolledByUser.current = false
    selectedIndex.current = newIndex
    scroll.current?.scrollTo({ y: newIndex * ROW_HEIGHT, animated })
  }
  function select(newIndex: number, animated?: boolean): void {
    const nearest = clamp(newIndex, 0, values.length - 1)
    scrollToIndex(nearest, animated)
    onChange(nearest)
  }
  // Scroll if the parent has changed `index`.
  useLayoutEffect(() => {
    if (selectedIndex.current !== index) scrollToIndex(index)
  })

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    if (!isScrolledByUser.current) return
    const nearest = clamp(Math.round(nativeEvent.contentOffset.y / ROW_HEIGHT), 0, values.length - 1)
    if (nearest === selectedIndex.current) return
    selectedIndex.current = nearest
    onChange(nearest)
  }
  const startUserScroll = () => {
    isScrolledByUser.current = true
  }

  const onAction = ({ nativeEvent }: AccessibilityActionEvent) =>
    select(selectedIndex.current + (nativeEvent.actionName === 'increment' ? 1 : -1), false)
  const webProps = {
    onKeyDown: (event: { key: string; preventDefault(): void }) => {
      const change = changeByKey[event.key]
      if (change === undefined) return
      event.preventDefault()
      select(selectedIndex.current + change, false)
    },
  }
  return (
    <View
      style={styles.wheel}
      accessible
      tabIndex={0}
      accessibilityRole="adjustable"
      aria-label={label}
      aria-valuetext={values[index]}
      aria-valuenow={index}
      aria-valuemin={0}
      aria-valuemax={values.length - 1}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={onAction}
      testID={testID}
      {...webProps}
    >
      <View style={styles.middle} />
      <ScrollView
        ref={scroll}
        tabIndex={-1}
        aria-hidden
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        nestedScrollEnabled
        snapToInterval={ROW_HEIGHT}
        contentOffset={{ x: 0, y: index * ROW_HEIGHT }}
        onLayout={() => scrollToIndex(selectedIndex.current, false)}
        onTouchStart={startUserScroll}
        {...{ onWheel: startUserScroll }}
        onScroll={onScroll}
        style={snapping.wheel}
        contentContainerStyle={styles.ends}
      >
        {values.map((value, valueIndex) => (
          <Tappable
            key={value}
            tabIndex={-1}
            accessible={false}
            onPress={() => select(valueIndex)}
            style={[styles.row, snapping.row]}
          >
            <Text
              kind={valueIndex === index ? 'headline' : 'body'}
              color={valueIndex === index ? 'primary' : 'textSoft'}
              lines={1}
            >
              {value}
            </Text>
          </Tappable>
        ))}
      </ScrollView>
    </View>
  )
}

const ROW_HEIGHT = touchTarget
const changeByKey: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1, PageUp: -10, PageDown: 10 }

/** Browsers ignore `snapToInterval`. These styles have the same effect. */
const snapping = {
  wheel: { flex: 1, scrollSnapType: 'y mandatory' } as ViewStyle,
  row: { height: ROW_HEIGHT, scrollSnapAlign: 'center' } as ViewStyle,
}

const styles = StyleSheet.create({
  wheel: { flex: 1, height: 5 * ROW_HEIGHT, borderRadius: radius.s },
  middle: {
    position: 'absolute',
    top: 2 * ROW_HEIGHT,
    left: 0,
    right: 0,
    height: ROW_HEIGHT,
    borderRadius: radius.s,
    backgroundColor: colors.primarySoft,
  },
  ends: { paddingVertical: 2 * ROW_HEIGHT },
  row: { height: ROW_HEIGHT, alignItems: 'center', justifyContent: 'center' },
})
