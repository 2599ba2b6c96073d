import { useDeferredValue, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { isSameMonth, monthsBetween, weeksOf } from '../../core/calendar'
import { weekdayNames } from '../../core/date_format'
import type { PlainDay } from '../../core/server_date'
import { formatDateTimeWithBuddhist } from '../formats'
import { IconButton } from '../icon_button'
import { Pager } from '../pager/pager'
import { Text } from '../text'
import { currentLanguage } from '../texts'
import { colors, column, space, touchTarget } from '../theme'
import { MonthPage, type MonthPageProps } from './month_page'
import { ScrollToRow } from './scroll_to_row'

interface MonthCalendarProps extends Omit<MonthPageProps, 'month' | 'weekHeight'> {
  /** Height of each row of days, in points. Must be at least 44, the height of a day number. */
  readonly weekHeight?: number
  /** If true, the calendar fills the available height and scrolls to the week of the selected day. */
  readonly isScrolling?: boolean
}

/**
 * A day picker with one page per month. It opens at the month of the selected day. Pass the same `renderDay` and
 * `describeDay` functions for every render, because new functions re-render all days.
 */
export function MonthCalendar({ weekHeight = 52, isScrolling, ...days }: MonthCalendarProps) {
  const { firstDay, lastDay, selectedDay } = days
  const { t } = useTranslation()
  const [month, setMonth] = useState(selectedDay ?? firstDay)
  const [lastSelectedDay, setLastSelectedDay] = useState(selectedDay?.day)
  if (selectedDay && selectedDay.day !== lastSelectedDay) {
    setLastSelectedDay(selectedDay.day)
    setMonth(selectedDay)
  }
  const screen = useWindowDimensions()
  const [width, setWidth] = useState(Math.min(screen.width, column.maxWidth) - 2 * space.m)

  const { months, maxWeeks } = useMemo(() => {
    const months = monthsBetween(firstDay, lastDay)
    return { months, maxWeeks: Math.max(...months.map((item) => weeksOf(item).length)) }
  }, [firstDay, lastDay])
  const index = Math.max(
    0,
    months.findLastIndex((item) => item.day <= month.day),
  )
  const visibleMonth = months[index] ?? month
  // Render the hidden months after the visible month, so that the calendar appears without delay.
  const canRenderHiddenMonths = useDeferredValue(true, false)
  const showMonth = (newIndex: number) => setMonth(months[newIndex] ?? month)
  const weeks = (
    <View style={{ height: maxWeeks * weekHeight }}>
      <Pager key={`${firstDay.day} ${lastDay.day}`} width={width} index={index} onSwipe={showMonth}>
        {months.map(
          (item) =>
            (canRenderHiddenMonths || item === visibleMonth) && (
              <MonthPage key={item.day} {...days} month={item.day} weekHeight={weekHeight} />
            ),
        )}
      </Pager>
    </View>
  )
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={isScrolling && styles.whole}>
      <View style={styles.header}>
        <View accessibilityLiveRegion="polite" style={styles.name}>
          <Text kind="headline" isHeader>
            {formatDateTimeWithBuddhist(visibleMonth, { isGetDate: false, isShortFormat: false })}
          </Text>
        </View>
        {months.length > 1 && (
          <>
            <IconButton
              icon="previous"
              label={t('monthCalendar.previous')}
              onPress={index > 0 ? () => showMonth(index - 1) : undefined}
              color={colors.primary}
            />
            <IconButton
              icon="forward"
              label={t('monthCalendar.next')}
              onPress={index < months.length - 1 ? () => showMonth(index + 1) : undefined}
              color={colors.primary}
            />
          </>
        )}
      </View>
      <View style={styles.weekdays} aria-hidden>
        {weekdayNames(currentLanguage()).map((name) => (
          <Text key={name} kind="caption" color="textSoft" centered style={styles.weekday}>
            {name}
          </Text>
        ))}
      </View>
      {isScrolling ? (
        <ScrollToRow row={weekIndexOf([selectedDay, firstDay], visibleMonth)} rowHeight={weekHeight}>
          {weeks}
        </ScrollToRow>
      ) : (
        weeks
      )}
    </View>
  )
}

/** Looks for the first of `days` that is in `month`, and returns the index of its week. Defaults to the first week. */
function weekIndexOf(days: readonly (PlainDay | null | undefined)[], month: PlainDay): number {
  const target = days.find((day) => day && isSameMonth(day, month)) ?? month
  return weeksOf(month).findIndex((week) => week.some(({ day }) => day === target.day))
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: touchTarget },
  name: { flex: 1, paddingLeft: 12 },
  weekdays: { flexDirection: 'row', paddingBottom: space.xs },
  weekday: { flex: 1 },
})
