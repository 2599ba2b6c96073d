import { StyleSheet, View } from 'react-native'
import type { CareCardOf } from '../../../api/care/card'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { CycleNumber } from './cycle_number'

export function CycleFooter({ data, footer, wording }: CareCardOf<'care-progress'>) {
  const { currentCycleNo = 1, totalCycle } = data?.cycleData ?? {}
  const { noteTitle, note, title, description } = footer ?? {}
  return (
    <>
      <View style={styles.row}>
        <View style={styles.note}>
          {noteTitle && (
            <Text kind="footnote" color="textSoft">
              {noteTitle}
            </Text>
          )}
          {note && <Text kind="subheadline">{note}</Text>}
        </View>
        {!!totalCycle && (
          <CycleNumber label={wording.get('cycleNo') ?? '-'} current={currentCycleNo} total={totalCycle} />
        )}
      </View>
      {title && description && (
        <View style={styles.more}>
          <Text kind="headline">{title}</Text>
          <Text kind="subheadline" color="textSoft">
            {description}
          </Text>
        </View>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: space.m },
  note: { flex: 1 },
  more: { marginTop: 12, paddingTop: 12, borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.border },
})
