import { memo, type ReactNode, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { isSameMonth, weeksOf } from '../../core/calendar'
import { spokenDay } from '../../core/date_format'
import { type PlainDay, readDate } from '../../core/server_date'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { useToday } from '../today'
import { DayNumber } from './day_number'

export interface MonthPageProps {
  /** First day of the month, such as "2027-01-01". */
  readonly month: string
  readonly firstDay: PlainDay
  readonly lastDay: PlainDay
  readonly selectedDay?: PlainDay | null
  readonly onSelect: (day: PlainDay) => void
  /** Days before `firstDay` and after `lastDay` are always disabled. */
  readonly isEnabled?: (day: PlainDay) => boolean
  readonly renderDay?: (day: PlainDay, isSelected: boolean) => ReactNode
  /** Returns a text that screen readers read after the date. */
  readonly describeDay?: (day: PlainDay) => string
  readonly weekHeight: number
}

export const MonthPage = memo(function MonthPage({ month, weekHeight, ...props }: MonthPageProps) {
  const { firstDay, lastDay, selectedDay, onSelect, isEnabled, renderDay, describeDay } = props
  const [weeks] = useState(() => weeksOf({ day: month }))
  const today = useToday()
  const latest = useRef(onSelect)
  latest.current = onSelect
  const [select] = useState(() => (day: PlainDay) => latest.current(day))
  const canSelect = (day: PlainDay) =>
    isSameMonth(day, { day: month }) &&
    day.day >= firstDay.day &&
    day.day <= lastDay.day &&
    (!isEnabled || isEnabled(day))
  return (
    <View role="radiogroup">
      {weeks.map((week) => (
        <View key={week[0]?.day} style={[styles.week, { height: weekHeight }]}>
          {week.map((day) =>
            canSelect(day) ? (
              <Day
                key={day.day}
                day={day}
                isSelected={day.day === selectedDay?.day}
                isToday={day.day === today}
                onSelect={select}
                renderDay={renderDay}
                describeDay={describeDay}
              />
            ) : (
              <View key={day.day} style={styles.day} aria-hidden aria-disabled>
                <Text kind="callout" style={styles.disabled}>
                  {readDate(day).day}
                </Text>
              </View>
            ),
          )}
        </View>
      ))}
    </View>
  )
})

interface DayProps extends Pick<MonthPageProps, 'onSelect' | 'renderDay' | 'describeDay'> {
  readonly day: PlainDay
  readonly isSelected: boolean
  readonly isToday: boolean
}

const Day = memo(function Day({ day, isSelected, isToday, onSelect, renderDay, describeDay }: DayProps) {
  const { t } = useTranslation()
  const language = useLanguage()
  const spokenParts = [isToday && t('monthCalendar.today'), spokenDay(day, language), describeDay?.(day)]
  return (
    <Tappable
      role="radio"
      aria-label={spokenParts.filter(Boolean).join(', ')}
      aria-checked={isSelected}
      onPress={() => onSelect(day)}
      style={styles.day}
    >
      {renderDay ? renderDay(day, isSelected) : <DayNumber day={day} isSelected={isSelected} isToday={isToday} />}
    </Tappable>
  )
})

const styles = StyleSheet.create({
  week: { flexDirection: 'row' },
  day: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  disabled: { color: '#A9B3B1' },
})
