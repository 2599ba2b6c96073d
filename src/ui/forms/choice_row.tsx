import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, space } from '../theme'

interface ChoiceRowProps {
  readonly label: string
  readonly isChosen: boolean
  readonly onPress: () => void
  /** Before the label. */
  readonly picture?: ReactNode
  readonly testID?: string
}

/** One of several things of which one holds, such as a language. Stands in a `ChoiceList`. */
export function ChoiceRow({ label, isChosen, onPress, picture, testID }: ChoiceRowProps) {
  return (
    <Tappable
      role="radio"
      aria-label={label}
      aria-checked={isChosen}
      onPress={onPress}
      testID={testID}
      style={styles.row}
    >
      {picture}
      <View style={styles.label}>
        <Text kind={isChosen ? 'headline' : 'body'} color={isChosen ? 'primary' : 'text'}>
          {label}
        </Text>
      </View>
      {isChosen && <Icon name="check" color={colors.primary} />}
    </Tappable>
  )
}

export function ChoiceList({ children }: { readonly children: ReactNode }) {
  return <View role="radiogroup">{children}</View>
}

const styles = StyleSheet.create({
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: 12,
  },
  label: { flex: 1 },
})
