import Moon from 'lucide-react-native/icons/moon'
import Sun from 'lucide-react-native/icons/sun'
import { StyleSheet, View } from 'react-native'
import type { CareCardOf } from '../../../api/care/card'
import { getDateWithoutTime } from '../../../core/date_format'
import { periodText } from '../../../ui/formats'
import { BulletList } from '../../../ui/lists'
import { Text } from '../../../ui/text'
import { colors, space, textStyles } from '../../../ui/theme'
import { CycleNumber } from './cycle_number'

/** The cycle of supplements, and what to take today. */
export function VitaminContent({ data, wording }: Pick<CareCardOf<'vitamin'>, 'data' | 'wording'>) {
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
          {totalCycle && <CycleNumber label={word('cycleNo')} current={currentCycleNo} total={totalCycle} />}
        </View>
      )}
      {plan && <Intake intake={plan.get(getDateWithoutTime().day)} word={word} />}
    </>
  )
}

interface IntakeProps {
  readonly intake: { readonly morning: readonly string[]; readonly evening: readonly string[] } | undefined
  readonly word: (name: string) => string
}

function Intake({ intake: { morning, evening } = { morning: [], evening: [] }, word }: IntakeProps) {
  if (morning.length + evening.length === 0) {
    return (
      <Text color="textSoft" style={styles.nothing}>
        {word('noIntake')}
      </Text>
    )
  }
  const times = [
    { name: word('morningIntake'), Picture: Sun, items: morning },
    { name: word('eveningIntake'), Picture: Moon, items: evening },
  ]
  return (
    <View style={styles.intake}>
      {times.map(({ name, Picture, items }, place) => (
        <View key={name} style={[styles.time, place > 0 && styles.second]}>
          <View style={styles.name}>
            <Picture size={20} color={colors.accent} aria-hidden />
            <Text kind="button">{name}</Text>
          </View>
          {items.length > 0 ? (
            <BulletList items={items} textStyle={textStyles.subheadline} />
          ) : (
            <Text kind="subheadline" color="textSoft">
              {word('noIntake')}
            </Text>
          )}
        </View>
      ))}
    </View>
  )
}

const dashed = { borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.border } as const

const styles = StyleSheet.create({
  cycle: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginTop: space.s },
  dates: { flex: 1 },
  nothing: { ...dashed, marginTop: 12, paddingTop: 12 },
  intake: { ...dashed, flexDirection: 'row', marginTop: 12, paddingTop: 12 },
  time: { flex: 1, gap: space.xs },
  second: { marginLeft: space.m, paddingLeft: space.m, borderLeftWidth: 1, borderColor: colors.border },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
})
