import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { radius } from '../../../ui/theme'

interface CycleNumberProps {
  readonly label: string
  readonly current: number
  readonly total: number
}

/** Which of the boxes that were paid together. */
export function CycleNumber({ label, current, total }: CycleNumberProps) {
  return (
    <View style={styles.number}>
      <Text kind="caption" color="textSoft">
        {label}
      </Text>
      <View style={styles.pill}>
        <Text kind="caption_bold" color="accent">
          {`${current}/${total}`}
        </Text>
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  number: { alignItems: 'center', gap: 2 },
  pill: { paddingHorizontal: 12, paddingVertical: 2, borderRadius: radius.round, backgroundColor: '#FDF0EA' },
})
