import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Icon } from './icon'
import { Tappable } from './tappable'
import { Text } from './text'
import { colors, space } from './theme'

interface RowContent {
  readonly label: string
  readonly description?: string | null
  readonly picture?: ReactNode
  readonly onPress: () => void
  readonly testID?: string
}

interface ListRowProps extends RowContent {
  readonly end?: ReactNode
  readonly isDisabled?: boolean
}

export function ListRow({ end, isDisabled, ...content }: ListRowProps) {
  return (
    <Tappable
      role="button"
      disabled={isDisabled}
      onPress={content.onPress}
      testID={content.testID}
      style={[styles.row, isDisabled && styles.disabled]}
    >
      <Content {...content} />
      {end}
      <Icon name="forward" size={20} color={colors.textSoft} />
    </Tappable>
  )
}

/** Must be inside a `ChoiceList`. */
export function ChoiceRow({ isChosen, ...content }: RowContent & { readonly isChosen: boolean }) {
  return (
    <Tappable
      role="radio"
      aria-label={content.label}
      aria-checked={isChosen}
      onPress={content.onPress}
      testID={content.testID}
      style={styles.row}
    >
      <Content {...content} isChosen={isChosen} />
      {isChosen && <Icon name="check" color={colors.primary} />}
    </Tappable>
  )
}

export function ChoiceList({ children }: { readonly children: ReactNode }) {
  return <View role="radiogroup">{children}</View>
}

function Content({ label, description, picture, isChosen }: RowContent & { readonly isChosen?: boolean }) {
  return (
    <>
      {picture}
      <View style={styles.texts}>
        <Text kind={isChosen ? 'headline' : 'body'} color={isChosen ? 'primary' : 'text'}>
          {label}
        </Text>
        {description && (
          <Text kind="subheadline" color="textSoft">
            {description}
          </Text>
        )}
      </View>
    </>
  )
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
  disabled: { opacity: 0.4 },
  texts: { flex: 1 },
})
