import { Pressable, StyleSheet, View } from 'react-native'
import { Text } from './text'
import { AppBoxDecoration, colors, radius, space, touchTarget } from './theme'

interface SegmentedControlProps<Value extends string> {
  readonly segments: readonly { readonly value: Value; readonly label: string }[]
  readonly chosen: Value
  readonly onChosen: (value: Value) => void
}

/** Two or three sides of one thing, of which one shows. */
export function SegmentedControl<Value extends string>({ segments, chosen, onChosen }: SegmentedControlProps<Value>) {
  return (
    <View role="tablist" style={styles.track}>
      {segments.map(({ value, label }) => {
        const isChosen = value === chosen
        return (
          <Pressable
            key={value}
            role="tab"
            aria-label={label}
            aria-selected={isChosen}
            onPress={() => onChosen(value)}
            testID={`segment_${value}`}
            style={[styles.segment, isChosen && styles.chosen]}
          >
            <Text kind={isChosen ? 'button' : 'callout'} color={isChosen ? 'primary' : 'textSoft'} centred>
              {label}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const styles = StyleSheet.create({
  track: { flexDirection: 'row', padding: space.xs, borderRadius: radius.m, backgroundColor: colors.field },
  segment: {
    flex: 1,
    minHeight: touchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderRadius: radius.s,
  },
  chosen: { ...AppBoxDecoration.card, borderRadius: radius.s },
})
