import { useCallback, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { VitaminData } from '../../../api/care/supplement_plan'
import { getDateWithoutTime } from '../../../core/date_format'
import type { PlainDay } from '../../../core/server_date'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { goHome } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { ServerNotResponseWidget } from '../../../ui/pages/server_not_response_widget'
import { DNALoading } from '../../../ui/pictures/dna_loading'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, column, space, touchTarget } from '../../../ui/theme'
import { useToday } from '../../../ui/today'
import type { CareCalendarPageArguments } from '../route_arguments'
import {
  CareCalendarScheduleBloc,
  CycleLoaded,
  NextCycle,
  PreviousCycle,
  SelectedDay,
  SetOpenNavBarEvent,
  UpdateCycleStartDate,
} from './care_calendar_schedule_bloc'
import { DayPanel, useDayPanelHeight } from './day_panel'
import { HeaderOfCalendar } from './header_of_calendar'
import { describePlan, SCHEDULE_DAY_HEIGHT, ScheduleDay } from './schedule_day'

export function CareVitaminSchedulePage(cycle: CareCalendarPageArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareCalendarScheduleBloc())
  // biome-ignore lint/correctness/useExhaustiveDependencies: the arguments of a page never change
  useEffect(() => bloc.add(new CycleLoaded(cycle)), [bloc])
  const { status, errorMessage, vitaminData, isPaging } = useBlocState(bloc, (state) => state)
  const isLoading = status === 'initial' || status === 'inProgress'
  const isChangingCycle = isPaging && isLoading
  useProgressDialog(isChangingCycle)

  async function editStartDate({ availableDate, cycleData }: VitaminData): Promise<void> {
    const hasChanged = await push('/care-calendar-edit-page', { availableDate, cycleData, canStartNow: false })
    if (hasChanged) bloc.add(new UpdateCycleStartDate())
  }

  const reload = () => bloc.add(vitaminData ? new UpdateCycleStartDate() : new CycleLoaded(cycle))
  return (
    <Page
      title={t('careCalendar.vitaminSchedule')}
      home={goHome}
      actions={
        vitaminData?.canEditStartCycle && <EditStartDateButton onPress={() => void editStartDate(vitaminData)} />
      }
    >
      {status === 'failure' ? (
        <ServerNotResponseWidget message={errorMessage} onReload={reload} />
      ) : vitaminData && (isChangingCycle || !isLoading) ? (
        <Schedule bloc={bloc} vitaminData={vitaminData} />
      ) : (
        <DNALoading />
      )}
    </Page>
  )
}

function EditStartDateButton({ onPress }: { readonly onPress: () => void }) {
  const { t } = useTranslation()
  return (
    <Tappable role="button" onPress={onPress} style={styles.edit} testID="edit_start_date">
      <Text kind="footnote" color="primary">
        {t('careCalendar.editStartDate')}
      </Text>
      <View style={styles.dot} />
    </Tappable>
  )
}

interface ScheduleProps {
  readonly bloc: CareCalendarScheduleBloc
  readonly vitaminData: VitaminData
}

function Schedule({ bloc, vitaminData: { cycleData, plan } }: ScheduleProps) {
  const selectedDay = useBlocState(bloc, (state) => state.selectedDay)
  const selectedPlan = plan?.get(selectedDay.day)
  const isOpen = useBlocState(bloc, (state) => state.isOpenNavBar) && selectedPlan !== undefined
  const panelHeight = useDayPanelHeight()
  const { cycleStartDate, cycleEndDate } = cycleData ?? {}
  const today = useToday()
  const previousToday = useRef(today)
  useEffect(() => {
    if (today !== previousToday.current) bloc.add(new SelectedDay({ selectedDay: { day: today } }))
    previousToday.current = today
  }, [bloc, today])

  const isEnabled = useCallback((day: PlainDay) => plan?.has(day.day) === true, [plan])
  const describeDay = useCallback(({ day }: PlainDay) => describePlan(plan?.get(day)), [plan])
  const renderDay = useCallback(
    (day: PlainDay, isSelected: boolean) => (
      <ScheduleDay day={day} plan={plan?.get(day.day)} isSelected={isSelected} isReached={day.day <= today} />
    ),
    [plan, today],
  )
  return (
    <>
      <View style={[styles.schedule, { paddingBottom: isOpen ? panelHeight : 0 }]}>
        <HeaderOfCalendar
          cycle={cycleData}
          onPrevious={(cycleId) => bloc.add(new PreviousCycle({ cycleId }))}
          onNext={(cycleId) => bloc.add(new NextCycle({ cycleId }))}
        />
        <MonthCalendar
          isScrolling
          firstDay={getDateWithoutTime(cycleStartDate ?? undefined)}
          lastDay={getDateWithoutTime(cycleEndDate ?? undefined)}
          selectedDay={selectedDay}
          onSelect={(day) => {
            bloc.add(new SelectedDay({ selectedDay: day }))
            bloc.add(new SetOpenNavBarEvent({ isOpenNavBar: true }))
          }}
          isEnabled={isEnabled}
          renderDay={renderDay}
          describeDay={describeDay}
          weekHeight={SCHEDULE_DAY_HEIGHT}
        />
      </View>
      <DayPanel
        day={selectedDay}
        plan={selectedPlan}
        isOpen={isOpen}
        onClose={() => bloc.add(new SetOpenNavBarEvent({ isOpenNavBar: false }))}
      />
    </>
  )
}

const styles = StyleSheet.create({
  edit: { minHeight: touchTarget, justifyContent: 'center', paddingHorizontal: space.s },
  dot: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: colors.accent,
  },
  schedule: { ...column, flex: 1, paddingHorizontal: space.m },
})
