import { useDeferredValue, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { isSameMonth, monthsBetween, weeksOf } from '../../core/calendar'
import { weekdayNames } from '../../core/date_format'
import type { PlainDay } from '../../core/server_date'
import { dateText } from '../formats'
import { IconButton } from '../icon_button'
import { Pager } from '../pager/pager'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { colors, column, space, touchTarget } from '../theme'
import { MonthPage, type MonthPageProps } from './month_page'
import { ScrollToRow } from './scroll_to_row'

interface MonthCalendarProps extends Omit<MonthPageProps, 'month' | 'weekHeight'> {
  /** In points. Must be at least 44, so that the day numbers fit. */
  readonly weekHeight?: number
  /** If true, the weeks scroll inside the available height. */
  readonly isScrolling?: boolean
}

/** A day picker with one page per month. Memoize `renderDay` and `describeDay` to avoid re-rendering all days. */
export function MonthCalendar({ weekHeight = 52, isScrolling, ...days }: MonthCalendarProps) {
  const { firstDay, lastDay, selectedDay } = days
  const { t } = useTranslation()
  const language = useLanguage()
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
  // Render only the visible month first, so that the calendar appears quickly.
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
            {dateText(visibleMonth, 'MMMM yyyy')}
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
        {weekdayNames(language).map((name) => (
          <Text key={name} kind="caption" color="textSoft" centered style={styles.weekday}>
            {name}
          </Text>
        ))}
      </View>
      {isScrolling ? (
        <ScrollToRow row={weekToShow(visibleMonth, selectedDay, firstDay)} rowHeight={weekHeight}>
          {weeks}
        </ScrollToRow>
      ) : (
        weeks
      )}
    </View>
  )
}

function weekToShow(month: PlainDay, selectedDay: PlainDay | null | undefined, firstDay: PlainDay): number {
  const target = [selectedDay, firstDay].find((day) => day && isSameMonth(day, month)) ?? month
  return weeksOf(month).findIndex((week) => week.some(({ day }) => day === target.day))
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: touchTarget },
  name: { flex: 1, paddingLeft: 12 },
  weekdays: { flexDirection: 'row', paddingBottom: space.xs },
  weekday: { flex: 1 },
})
