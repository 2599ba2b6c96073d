import { useCallback, useEffect, useRef } from 'react'
import {
  type AccessibilityActionEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
} from 'react-native'
import { Text } from './text'
import { colors, radius, touchTarget } from './theme'

interface WheelProps {
  readonly label: string
  readonly values: readonly string[]
  readonly index: number
  readonly onChange: (index: number) => void
  readonly testID?: string
}

/** A column of values that is turned until the right one stands in the middle; the arrow keys turn it too. */
export function Wheel({ label, values, index, onChange, testID }: WheelProps) {
  const scroll = useRef<ScrollView>(null)
  const position = useRef(index)
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined)

  const turnTo = useCallback((to: number, animated = true) => scroll.current?.scrollTo({ y: to * ROW, animated }), [])
  // Set from outside: at the start, or when the last days of a month fall away.
  useEffect(() => {
    if (position.current === index) return
    position.current = index
    turnTo(index)
  }, [index, turnTo])
  useEffect(() => () => clearTimeout(settling.current), [])

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    const nearest = clamp(Math.round(nativeEvent.contentOffset.y / ROW), values)
    if (nearest !== position.current) {
      position.current = nearest
      onChange(nearest)
    }
    // Nobody tells in the browser that the wheel has come to rest.
    clearTimeout(settling.current)
    settling.current = setTimeout(() => turnTo(position.current), 120)
  }

  function step(by: number): void {
    turnTo(clamp(position.current + by, values), false)
  }

  const onAction = ({ nativeEvent }: AccessibilityActionEvent) => step(nativeEvent.actionName === 'increment' ? 1 : -1)
  const forBrowsers = {
    'aria-valuetext': values[index],
    'aria-valuenow': index,
    'aria-valuemin': 0,
    'aria-valuemax': values.length - 1,
    onKeyDown: (event: { key: string; preventDefault(): void }) => {
      const by = steps[event.key]
      if (by === undefined) return
      event.preventDefault()
      step(by)
    },
  }
  return (
    <View
      style={styles.wheel}
      accessible
      tabIndex={0}
      role="spinbutton"
      accessibilityLabel={label}
      accessibilityValue={{ text: values[index] }}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={onAction}
      testID={testID}
      {...forBrowsers}
    >
      <View style={styles.middle} />
      <ScrollView
        ref={scroll}
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        nestedScrollEnabled
        contentOffset={{ x: 0, y: index * ROW }}
        onLayout={() => turnTo(position.current, false)}
        onScroll={onScroll}
        contentContainerStyle={styles.ends}
      >
        {values.map((value, place) => (
          <Pressable key={value} tabIndex={-1} accessible={false} onPress={() => turnTo(place)} style={styles.row}>
            <Text
              kind={place === index ? 'headline' : 'body'}
              color={place === index ? 'primary' : 'textSoft'}
              lines={1}
            >
              {value}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  )
}

const ROW = touchTarget
const steps: Readonly<Record<string, number>> = { ArrowUp: -1, ArrowDown: 1, PageUp: -10, PageDown: 10 }

const clamp = (index: number, values: readonly string[]): number => Math.max(0, Math.min(values.length - 1, index))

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
