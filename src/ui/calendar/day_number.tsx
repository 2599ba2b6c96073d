import { StyleSheet, View } from 'react-native'
import { type PlainDay, readDate } from '../../core/server_date'
import { Text } from '../text'
import { colors, radius, touchTarget } from '../theme'

interface DayNumberProps {
  readonly day: PlainDay
  readonly isSelected: boolean
  readonly isToday: boolean
}

export function DayNumber({ day, isSelected, isToday }: DayNumberProps) {
  return (
    <View style={[styles.disc, isToday && styles.today, isSelected && styles.selected]}>
      <Text kind="button" color={isSelected ? 'onPrimary' : 'text'}>
        {readDate(day).day}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  disc: {
    width: '100%',
    maxWidth: touchTarget,
    maxHeight: touchTarget, // phones apply `aspectRatio` before `maxWidth`
    aspectRatio: 1,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  today: { borderWidth: 1.5, borderColor: colors.primary },
  selected: { backgroundColor: colors.primary },
})
