import i18next from 'i18next'
import Moon from 'lucide-react-native/icons/moon'
import Sun from 'lucide-react-native/icons/sun'
import { StyleSheet, View } from 'react-native'
import type { VitaminDataPlan } from '../../../api/care/supplement_plan'
import { type PlainDay, readDate } from '../../../core/server_date'
import { Text } from '../../../ui/text'
import { colors, radius } from '../../../ui/theme'

interface ScheduleDayProps {
  readonly day: PlainDay
  readonly plan: VitaminDataPlan | undefined
  readonly isSelected: boolean
  /** True for today and past days. */
  readonly isReached: boolean
}

/** Calendar day. A sun marks morning supplements, and a moon marks evening supplements. */
export function ScheduleDay({ day, plan, isSelected, isReached }: ScheduleDayProps) {
  return (
    <View style={styles.day}>
      <View style={styles.times}>
        {!!plan?.morning.length && <Sun size={14} color={colors.accent} aria-hidden />}
        {!!plan?.evening.length && <Moon size={13} color={colors.primary} aria-hidden />}
      </View>
      <View style={[styles.ring, isSelected && styles.selected]}>
        <View style={[styles.disc, isReached && styles.reached]}>
          <Text kind="button" color={isReached ? 'onPrimary' : 'textSoft'}>
            {readDate(day).day}
          </Text>
        </View>
      </View>
      <Text kind="caption_2" color="primary" shrinks style={styles.number}>
        {isReached && numberOfDay(plan)}
      </Text>
    </View>
  )
}

export const SCHEDULE_DAY_HEIGHT = 86

/** Text for screen readers, such as "Day 07, Morning, Evening". */
export const describePlan = (plan: VitaminDataPlan | undefined): string =>
  [
    numberOfDay(plan),
    plan?.morning.length && i18next.t('careCalendar.wording.morningIntake'),
    plan?.evening.length && i18next.t('careCalendar.wording.eveningIntake'),
  ]
    .filter(Boolean)
    .join(', ')

/** Text such as "Day 07". */
export const numberOfDay = (plan: VitaminDataPlan | undefined): string =>
  plan?.day ? i18next.t('careCalendar.day', { day: String(plan.day).padStart(2, '0') }) : ''

const styles = StyleSheet.create({
  day: { alignSelf: 'stretch', alignItems: 'center' },
  times: { flexDirection: 'row', height: 15, gap: 3 },
  // On small phones, the ring shrinks to the width of the column. Phones apply `aspectRatio` before `maxWidth`.
  ring: { width: '100%', maxWidth: 46, maxHeight: 46, aspectRatio: 1, padding: 3, borderRadius: radius.round },
  selected: { backgroundColor: '#9FD9D1' },
  disc: {
    flex: 1,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.field,
  },
  reached: { backgroundColor: colors.primary },
  number: { height: 17, maxWidth: '94%' },
})
