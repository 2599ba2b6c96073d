import { StyleSheet, View } from 'react-native'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

interface SegmentedControlProps<Value extends string> {
  /** Name of the group for screen readers. */
  readonly label: string
  readonly segments: readonly { readonly value: Value; readonly label: string }[]
  readonly chosen: string
  readonly onChosen: (value: Value) => void
}

export function SegmentedControl<Value extends string>({
  label,
  segments,
  chosen,
  onChosen,
}: SegmentedControlProps<Value>) {
  return (
    <View role="radiogroup" aria-label={label} style={styles.segments}>
      <View style={styles.track} />
      {segments.map((segment) => {
        const isChosen = segment.value === chosen
        return (
          <Tappable
            key={segment.value}
            role="radio"
            aria-label={segment.label}
            aria-checked={isChosen}
            onPress={() => onChosen(segment.value)}
            style={styles.segment}
          >
            <View style={[styles.pill, isChosen && styles.chosen]}>
              <Text kind="subheadline" color={isChosen ? 'onPrimary' : 'textSoft'} lines={1} centered>
                {segment.label}
              </Text>
            </View>
          </Tappable>
        )
      })}
    </View>
  )
}

const HEIGHT = 36

const styles = StyleSheet.create({
  segments: { flexDirection: 'row', height: touchTarget },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: (touchTarget - HEIGHT) / 2,
    height: HEIGHT,
    borderRadius: radius.round,
    backgroundColor: colors.field,
  },
  segment: { flex: 1, justifyContent: 'center' },
  pill: { height: HEIGHT, justifyContent: 'center', paddingHorizontal: space.s, borderRadius: radius.round },
  chosen: { backgroundColor: colors.primary },
})
