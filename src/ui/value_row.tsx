import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from './text'
import { type colors, space } from './theme'

interface ValueRowProps {
  readonly label: string
  readonly value: ReactNode
  readonly isTotal?: boolean
  readonly color?: keyof typeof colors
  readonly testID?: string
}

export function ValueRow({ label, value, isTotal, color, testID }: ValueRowProps) {
  const kind = isTotal ? 'headline' : 'subheadline'
  return (
    <View style={styles.row} testID={testID}>
      <Text kind={kind} color={color ?? (isTotal ? 'text' : 'textSoft')} style={styles.label}>
        {label}
      </Text>
      {typeof value === 'string' ? (
        <Text kind={kind} color={color} style={styles.value}>
          {value}
        </Text>
      ) : (
        value
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: space.m },
  // On narrow screens, the value wraps first.
  label: { flexShrink: 0, maxWidth: '60%' },
  value: { flexShrink: 1, textAlign: 'right' },
})
