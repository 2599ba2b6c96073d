import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import type { ValidationError } from '../inputs/input'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, touchTarget } from '../theme'
import { WithError } from './text_field'

interface RoundCheckboxProps {
  readonly isChecked: boolean
  /** If omitted, the checkbox is disabled. */
  readonly onChange?: (isChecked: boolean) => void
  /** Text for screen readers. */
  readonly label: string
  readonly color?: string
  readonly size?: number
  readonly testID?: string
}

export function RoundCheckbox({
  isChecked,
  onChange,
  label,
  color = colors.primary,
  size = 24,
  testID,
}: RoundCheckboxProps) {
  const toggle = onChange && (() => onChange(!isChecked))
  return (
    <Tappable
      role="checkbox"
      aria-label={label}
      aria-checked={isChecked}
      disabled={!toggle}
      onPress={toggle}
      testID={testID}
      style={styles.checkbox}
    >
      <View
        style={[styles.box, { width: size, height: size, borderColor: color }, isChecked && { backgroundColor: color }]}
      >
        <Icon name="check" size={14} color={colors.onPrimary} />
      </View>
    </Tappable>
  )
}

interface CheckboxRowProps extends Omit<RoundCheckboxProps, 'color' | 'size'> {
  /** Defaults to the label. */
  readonly children?: ReactNode
  readonly error?: ValidationError | null
}

export function CheckboxRow({ children, error, ...checkbox }: CheckboxRowProps) {
  const { label, isChecked, onChange } = checkbox
  const color = error ? colors.danger : onChange ? colors.primary : colors.border
  return (
    <View style={styles.row}>
      <RoundCheckbox {...checkbox} color={color} size={BOX} />
      <View style={styles.column}>
        <WithError error={error}>
          {/* Screen readers skip this text, because the checkbox already has a label. */}
          <Tappable
            accessible={false}
            tabIndex={-1}
            disabled={!onChange}
            onPress={() => onChange?.(!isChecked)}
            style={[styles.text, error && styles.aboveError]}
          >
            {children ?? <Text kind="subheadline">{label}</Text>}
          </Tappable>
        </WithError>
      </View>
    </View>
  )
}

const BOX = 22

const styles = StyleSheet.create({
  checkbox: { minWidth: touchTarget, minHeight: touchTarget, alignItems: 'center', justifyContent: 'center' },
  box: {
    borderRadius: 12,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.surface,
  },
  // The negative margin aligns the circle with the left edge of other fields.
  row: { flexDirection: 'row', alignItems: 'flex-start', marginLeft: (BOX - touchTarget) / 2 },
  column: { flex: 1 },
  text: { paddingVertical: 11 },
  aboveError: { paddingBottom: 0 },
})
