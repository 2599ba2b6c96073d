import { StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space } from '../theme'

interface ChoiceBoxProps {
  readonly role: 'radio' | 'checkbox'
  readonly label: string
  readonly isChosen: boolean
  readonly isDisabled?: boolean
  readonly onPress: () => void
}

export function ChoiceBox({ role, label, isChosen, isDisabled, onPress }: ChoiceBoxProps) {
  return (
    <Tappable
      role={role}
      aria-label={label}
      aria-checked={isChosen}
      disabled={isDisabled}
      onPress={onPress}
      style={[styles.choice, isChosen && styles.chosen]}
    >
      <View
        style={[styles.mark, role === 'radio' && styles.round, isChosen && styles.filled, isDisabled && styles.faint]}
      >
        {isChosen && <Icon name="check" size={16} color={colors.onPrimary} />}
      </View>
      <Text kind="callout" style={[styles.label, isDisabled && styles.faint]}>
        {label}
      </Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  choice: {
    flexGrow: 1,
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: space.s,
    borderRadius: radius.m,
    borderWidth: 1.5,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  chosen: { borderColor: colors.primary, backgroundColor: colors.primarySoft },
  mark: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 7,
    borderWidth: 1.5,
    borderColor: colors.primary,
  },
  round: { borderRadius: radius.round },
  filled: { backgroundColor: colors.primary },
  label: { flex: 1 },
  faint: { opacity: 0.45 },
})
