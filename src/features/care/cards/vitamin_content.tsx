import { StyleSheet, View } from 'react-native'
import type { CareCardOf } from '../../../api/care/card'
import { getDateWithoutTime } from '../../../core/date_format'
import { periodText } from '../../../ui/formats'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { CycleNumber } from './cycle_number'
import { Intake } from './intake'

export function VitaminContent({ data, wording }: Pick<CareCardOf<'vitamin'>, 'data' | 'wording'>) {
  useLanguage() // updates the dates when the language changes
  const { cycleData, plan } = data ?? {}
  const { cycleStartDate, cycleEndDate, currentCycleNo = 1, totalCycle } = cycleData ?? {}
  const word = (name: string) => wording.get(name) ?? ''
  return (
    <>
      {cycleStartDate && cycleEndDate && (
        <View style={styles.cycle}>
          <View style={styles.dates}>
            <Text kind="caption" color="textSoft">
              {word('careCycle')}
            </Text>
            <Text kind="subheadline">{periodText(cycleStartDate, cycleEndDate)}</Text>
          </View>
          {!!totalCycle && <CycleNumber label={word('cycleNo')} current={currentCycleNo} total={totalCycle} />}
        </View>
      )}
      {plan && (
        <Intake
          intake={plan.get(getDateWithoutTime().day)}
          words={{ morning: word('morningIntake'), evening: word('eveningIntake'), nothing: word('noIntake') }}
        />
      )}
    </>
  )
}

const styles = StyleSheet.create({
  cycle: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: space.s },
  dates: { flex: 1 },
})
