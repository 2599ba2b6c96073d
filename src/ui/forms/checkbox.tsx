import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Icon } from '../icon'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, touchTarget } from '../theme'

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
}

export function CheckboxRow({ children, ...checkbox }: CheckboxRowProps) {
  const { label, isChecked, onChange } = checkbox
  return (
    <View style={styles.row}>
      <RoundCheckbox {...checkbox} color={onChange ? colors.primary : colors.border} size={BOX} />
      {/* Screen readers skip this text, because the checkbox already has a label. */}
      <Tappable
        accessible={false}
        tabIndex={-1}
        disabled={!onChange}
        onPress={() => onChange?.(!isChecked)}
        style={styles.text}
      >
        {children ?? <Text kind="subheadline">{label}</Text>}
      </Tappable>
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
  text: { flex: 1, paddingVertical: 11 },
})
