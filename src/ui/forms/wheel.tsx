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

/** A column of values that is turned until the right one stands in the middle; a tap or the arrow keys turn it too. */
export function Wheel({ label, values, index, onChange, testID }: WheelProps) {
  const scroll = useRef<ScrollView>(null)
  /** The value to which the wheel has been turned, though it may still be on its way there. */
  const position = useRef(index)
  const isTurnedByHand = useRef(false)

  function turnTo(to: number, animated = true): void {
    isTurnedByHand.current = false
    position.current = to
    scroll.current?.scrollTo({ y: to * ROW, animated })
  }
  function choose(to: number, animated?: boolean): void {
    const nearest = clamp(to, 0, values.length - 1)
    turnTo(nearest, animated)
    onChange(nearest)
  }
  // Set from outside: when the last days of a month fall away, or come back.
  useLayoutEffect(() => {
    if (position.current !== index) turnTo(index)
  })

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    if (!isTurnedByHand.current) return
    const nearest = clamp(Math.round(nativeEvent.contentOffset.y / ROW), 0, values.length - 1)
    if (nearest === position.current) return
    position.current = nearest
    onChange(nearest)
  }
  const takeInHand = () => {
    isTurnedByHand.current = true
  }

  const onAction = ({ nativeEvent }: AccessibilityActionEvent) =>
    choose(position.current + (nativeEvent.actionName === 'increment' ? 1 : -1), false)
  const forBrowsers = {
    onKeyDown: (event: { key: string; preventDefault(): void }) => {
      const by = steps[event.key]
      if (by === undefined) return
      event.preventDefault()
      choose(position.current + by, false)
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
      {...forBrowsers}
    >
      <View style={styles.middle} />
      <ScrollView
        ref={scroll}
        tabIndex={-1}
        aria-hidden
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        nestedScrollEnabled
        snapToInterval={ROW}
        contentOffset={{ x: 0, y: index * ROW }}
        onLayout={() => turnTo(position.current, false)}
        onTouchStart={takeInHand}
        {...{ onWheel: takeInHand }}
        onScroll={onScroll}
        style={snapping.wheel}
        contentContainerStyle={styles.ends}
      >
        {values.map((value, place) => (
          <Tappable
            key={value}
            tabIndex={-1}
            accessible={false}
            onPress={() => choose(place)}
            style={[styles.row, snapping.row]}
          >
            <Text
              kind={place === index ? 'headline' : 'body'}
              color={place === index ? 'primary' : 'textSoft'}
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

const ROW = touchTarget
const steps: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1, PageUp: -10, PageDown: 10 }

/** What `snapToInterval` does on phones. */
const snapping = {
  wheel: { flex: 1, scrollSnapType: 'y mandatory' } as ViewStyle,
  row: { height: ROW, scrollSnapAlign: 'center' } as ViewStyle,
}

const styles = StyleSheet.create({
  wheel: { flex: 1, height: 5 * ROW, borderRadius: radius.s },
  middle: {
    position: 'absolute',
    top: 2 * ROW,
    left: 0,
    right: 0,
    height: ROW,
    borderRadius: radius.s,
    backgroundColor: colors.primarySoft,
  },
  ends: { paddingVertical: 2 * ROW },
  row: { height: ROW, alignItems: 'center', justifyContent: 'center' },
})
