import { StyleSheet, View } from 'react-native'
import { Badge } from '../../../ui/badge'
import { Text } from '../../../ui/text'
import { colors } from '../../../ui/theme'

interface CycleNumberProps {
  readonly label: string
  readonly current: number
  readonly total: number
}

export function CycleNumber({ label, current, total }: CycleNumberProps) {
  return (
    <View style={styles.number}>
      <Text kind="caption" color="textSoft">
        {label}
      </Text>
      <Badge text={`${current}/${total}`} textColor={colors.accent} backgroundColor="#FDF0EA" />
    </View>
  )
}

const styles = StyleSheet.create({
  number: { alignItems: 'center', gap: 2 },
})
