import { Pressable, StyleSheet } from 'react-native'
import { Text } from '../../ui/text'
import { touchTarget } from '../../ui/theme'

interface TextButtonProps {
  readonly label: string
  readonly onPress: () => void
  readonly testID?: string
}

/** Something beside the main way, at the right below a field. */
export function TextButton({ label, onPress, testID }: TextButtonProps) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} testID={testID} style={styles.button}>
      <Text kind="subheadline" color="primary">
        {label}
      </Text>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  button: { minHeight: touchTarget, alignSelf: 'flex-end', justifyContent: 'center' },
})
