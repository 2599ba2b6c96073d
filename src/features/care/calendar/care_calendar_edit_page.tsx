import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { getDateWithoutTime } from '../../../core/date_format'
import type { PlainDay } from '../../../core/server_date'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { DayNumber } from '../../../ui/calendar/day_number'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { dateTimeFormat } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { Icon } from '../../../ui/icon'
import { bringBack, pop, popWith } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { Text } from '../../../ui/text'
import { colors, column, radius, space } from '../../../ui/theme'
import type { CareCalendarEditArguments } from '../route_arguments'
import { CareCalendarEditBloc, EditStartCycle, SelectedDayEvent } from './care_calendar_edit_bloc'
import { HeaderOfCalendar } from './cycle_header'

/** On which day a cycle of supplements begins. */
export function CareCalendarEditPage(cycle: CareCalendarEditArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareCalendarEditBloc(cycle))
  const selectedDay = useBlocState(bloc, (state) => state.selectedDay)
  useSubmission(bloc, {
    onSuccess: () => popWith('/care-calendar-edit-page', true),
    onFailure: ({ errorMessage }) => {
      // Without an answer the day may have changed all the same.
      if (!errorMessage) bringBack('/care-calendar-edit-page', true)
      return false
    },
    waitAfterSuccess: 300,
  })
  const { startDate, endDate } = cycle.availableDate ?? {}
  return (
    <Page
      title={t(cycle.canStartNow ? 'careCalendar.selectStartDate' : 'careCalendar.editStartDate')}
      bottom={
        selectedDay &&
        cycle.cycleData?.cycleId && (
          <>
            <Text kind="headline" isHeader centred>
              {t('careCalendar.titleAskToEditStartCycle', { day: dateTimeFormat(selectedDay) })}
            </Text>
            <Text kind="subheadline" color="textSoft" centred>
              {t('careCalendar.descriptionAskTooEditStartCycle')}
            </Text>
            <View style={styles.buttons}>
              <Button label={t('careCalendar.cancel')} kind="outlined" onPress={pop} style={styles.button} />
              <Button
                label={t('careCalendar.confirm')}
                onPress={() => bloc.add(new EditStartCycle())}
                style={styles.button}
              />
            </View>
          </>
        )
      }
      style={styles.page}
    >
      {startDate && endDate ? (
        <>
          <HeaderOfCalendar cycle={cycle.cycleData} />
          <MonthCalendar
            isScrolling
            firstDay={getDateWithoutTime(startDate)}
            lastDay={getDateWithoutTime(endDate)}
            selectedDay={selectedDay}
            onSelect={(day) => bloc.add(new SelectedDayEvent({ selectedDay: day }))}
            renderDay={renderDay}
            weekHeight={88}
          />
        </>
      ) : (
        <Text centred style={styles.invalid}>
          {t('careCalendar.invalidDates')}
        </Text>
      )}
    </Page>
  )
}

const renderDay = (day: PlainDay, isSelected: boolean) => (
  <View style={styles.day}>
    <View style={[styles.mark, isSelected && styles.chosen]}>
      {isSelected && <Icon name="check" size={12} color={colors.onPrimary} />}
    </View>
    <DayNumber day={day} isSelected={isSelected} isToday={day.day === getDateWithoutTime().day} />
  </View>
)

const MARK = 18

const styles = StyleSheet.create({
  page: { ...column, paddingHorizontal: space.m },
  /** The number stands where those of the other days do. */
  day: { alignItems: 'center', gap: 2, paddingBottom: MARK + 2 },
  mark: {
    width: MARK,
    height: MARK,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colors.border,
  },
  chosen: { borderColor: colors.primary, backgroundColor: colors.primary },
  invalid: { marginTop: space.xxl },
  buttons: { flexDirection: 'row', gap: space.s, paddingTop: space.xs },
  button: { flex: 1 },
})
