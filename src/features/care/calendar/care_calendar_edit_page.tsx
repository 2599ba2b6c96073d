import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { getDateWithoutTime } from '../../../core/date_format'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { dateText } from '../../../ui/formats'
import { useSubmission } from '../../../ui/forms/submission'
import { pop, popWith, setResult } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { ServerNotResponseWidget } from '../../../ui/pages/server_not_response_widget'
import { Text } from '../../../ui/text'
import { column, space } from '../../../ui/theme'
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

const styles = StyleSheet.create({
  page: { ...column, paddingHorizontal: space.m },
  buttons: { flexDirection: 'row', gap: space.s, paddingTop: space.xs },
  button: { flex: 1 },
})
