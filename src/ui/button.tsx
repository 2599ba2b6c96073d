import { Pressable, StyleSheet } from 'react-native'
import { Text } from './text'
import { colors, radius, space, touchTarget } from './theme'

interface ButtonProps {
  /** The visible text, which is also what a screen reader says. */
  readonly label: string
  readonly onPress: () => void
  readonly kind?: 'primary' | 'secondary'
  readonly testID?: string
}

export function Button({ label, onPress, kind = 'primary', testID }: ButtonProps) {
  const isPrimary = kind === 'primary'
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        isPrimary && styles.primary,
        pressed && (isPrimary ? styles.primaryPressed : styles.pressed),
      ]}
    >
      <Text kind="button" color={isPrimary ? 'onPrimary' : 'primary'} centred>
        {label}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: {
    minHeight: touchTarget + space.xs,
    minWidth: 160,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  primary: { backgroundColor: colors.primary },
  primaryPressed: { backgroundColor: colors.primaryPressed },
  pressed: { backgroundColor: colors.primarySoft },
})
