import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { getDateWithoutTime } from '../../../core/date_format'
import type { PlainDay } from '../../../core/server_date'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { DayNumber } from '../../../ui/calendar/day_number'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { dateText } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { Icon } from '../../../ui/icon'
import { pop, popWith, setResult } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { ServerNotResponseWidget } from '../../../ui/pages/server_not_response_widget'
import { Text } from '../../../ui/text'
import { colors, column, radius, space } from '../../../ui/theme'
import { useToday } from '../../../ui/today'
import type { CareCalendarEditArguments } from '../route_arguments'
import { CareCalendarEditBloc, EditStartCycle, SelectedDayEvent } from './care_calendar_edit_bloc'
import { HeaderOfCalendar } from './header_of_calendar'

export function CareCalendarEditPage(cycle: CareCalendarEditArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareCalendarEditBloc(cycle))
  const selectedDay = useBlocState(bloc, (state) => state.selectedDay)
  useSubmission(bloc, {
    onSuccess: () => popWith('/care-calendar-edit-page', true),
    onFailure: ({ errorMessage }) => {
      // If the response was lost, the date may have changed. The result `true` reloads the calendar.
      if (!errorMessage) setResult('/care-calendar-edit-page', true)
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
            <Text kind="headline" isHeader centered>
              {t('careCalendar.titleAskToEditStartCycle', { day: dateText(selectedDay, 'dd MMM yy') })}
            </Text>
            <Text kind="subheadline" color="textSoft" centered>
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
            renderDay={renderDay}
            weekHeight={80}
            firstDay={getDateWithoutTime(startDate)}
            lastDay={getDateWithoutTime(endDate)}
            selectedDay={selectedDay}
            onSelect={(day) => bloc.add(new SelectedDayEvent({ selectedDay: day }))}
          />
        </>
      ) : (
        <ServerNotResponseWidget message={t('careCalendar.invalidDates')} />
      )}
    </Page>
  )
}

const renderDay = (day: PlainDay, isSelected: boolean) => <StartDay day={day} isSelected={isSelected} />

function StartDay({ day, isSelected }: { readonly day: PlainDay; readonly isSelected: boolean }) {
  const today = useToday()
  return (
    <View style={styles.day}>
      <View style={[styles.marker, isSelected && styles.selected]}>
        {isSelected && <Icon name="check" size={12} color={colors.onPrimary} />}
      </View>
      <DayNumber day={day} isSelected={isSelected} isToday={day.day === today} />
    </View>
  )
}

const styles = StyleSheet.create({
  day: { alignSelf: 'stretch', alignItems: 'center', gap: space.xs },
  marker: {
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.round,
  },
  selected: { borderColor: colors.primary, backgroundColor: colors.primary },
  page: { ...column, paddingHorizontal: space.m },
  buttons: { flexDirection: 'row', gap: space.s, paddingTop: space.xs },
  button: { flex: 1 },
})
