import i18next from 'i18next'
import { useEffect, useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { getDateWithoutTime } from '../../../core/date_format'
import { type PlainDay, plusDays } from '../../../core/server_date'
import { mainTab } from '../../../state/dashboard_tabs'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { showAlertSheet } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { FormPage, useFields } from '../../../ui/forms/form_page'
import { useSubmission } from '../../../ui/forms/submission'
import { TextField, WithError } from '../../../ui/forms/text_field'
import { openTab } from '../../../ui/navigation/go_home'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'
import { ThaiTimeNote } from '../thai_time_note'
import {
  BookingDaySelected,
  BookingPageLoaded,
  BookingTimeSelected,
  type CareAppointmentBloc,
  CareAppointmentSubmitted,
  type ConsultationDay,
  OnNoteChangedEvent,
} from './care_appointment_bloc'

interface BookingPageProps {
  readonly bloc: CareAppointmentBloc
  readonly title: string
  readonly onBack?: () => void
  /** True for a follow-up consultation, which is free. */
  readonly bookFreeConsult?: boolean
}

export function CareAppointmentBookingPage({ bloc, title, onBack, bookFreeConsult = false }: BookingPageProps) {
  const { t } = useTranslation()
  const { status, errorMessage, days, selectedDay, selectedTime } = useBlocState(bloc, (state) => state)
  const load = () => bloc.add(new BookingPageLoaded())
  useEffect(() => {
    if (!bloc.state.days) bloc.add(new BookingPageLoaded())
  }, [bloc])
  useSubmission(bloc, {
    statusOf: ({ submissionStatus }) => submissionStatus,
    onSuccess: () => void showBookingConfirmation().then(() => openTab(mainTab())),
    onFailure: ({ problem, errorMessage }) => {
      const serverMessage = problem === 'bookingFailed' && errorMessage
      showNotice(serverMessage || i18next.t(`careAppointmentPage.${problem ?? 'bookingFailed'}`))
    },
  })
  const [isSubmitted, setIsSubmitted] = useState(false)
  const fields = useFields()
  const submit = () => {
    bloc.add(new CareAppointmentSubmitted({ isFollowUp: bookFreeConsult }))
    setIsSubmitted(true)
    fields.scrollToFirstError()
  }
  return (
    <FormPage
      fields={fields}
      title={title}
      onBack={onBack}
      bottom={
        days && (
          <Button
            label={t('careAppointmentPage.confirmButton')}
            kind="accent"
            isDisabled={!selectedDay}
            missing={!selectedTime && 'time'}
            onPress={submit}
            testID="confirm_booking"
          />
        )
      }
    >
      <LoadedContent
        status={status}
        errorMessage={errorMessage || t('careAppointmentPage.calendarNotLoaded')}
        data={days}
        onReload={load}
      >
        {(loadedDays) => (
          <>
            <FreeDays
              days={loadedDays}
              selectedDay={selectedDay}
              onSelect={(day) => bloc.add(new BookingDaySelected({ day }))}
            />
            <WithError error={isSubmitted && selectedDay && !selectedTime ? 'validation.choiceRequired' : null}>
              <Text kind="headline" isHeader>
                {t('careAppointmentPage.timeAvailable')}
              </Text>
            </WithError>
            <ThaiTimeNote />
            <Times
              times={loadedDays.find(({ day }) => day.day === selectedDay?.day)?.times ?? []}
              selectedTime={selectedTime}
              onSelect={(time) => bloc.add(new BookingTimeSelected({ time }))}
            />
            {bookFreeConsult && <Note bloc={bloc} />}
          </>
        )}
      </LoadedContent>
    </FormPage>
  )
}

interface FreeDaysProps {
  readonly days: readonly ConsultationDay[]
  readonly selectedDay: PlainDay | null
  readonly onSelect: (day: PlainDay) => void
}

function FreeDays({ days, selectedDay, onSelect }: FreeDaysProps) {
  const { firstDay, lastDay, isEnabled } = useMemo(() => {
    const freeDays = days.flatMap(({ day, times }) => (times.length > 0 ? day : []))
    const today = getDateWithoutTime()
    return {
      firstDay: freeDays[0] ?? plusDays(today, 1),
      lastDay: days.at(-1)?.day ?? plusDays(today, 30),
      isEnabled: ({ day }: PlainDay) => freeDays.some((freeDay) => freeDay.day === day),
    }
  }, [days])
  return (
    <MonthCalendar
      firstDay={firstDay}
      lastDay={lastDay}
      selectedDay={selectedDay}
      isEnabled={isEnabled}
      onSelect={onSelect}
    />
  )
}

interface TimesProps {
  readonly times: readonly string[]
  readonly selectedTime: string | null
  readonly onSelect: (time: string) => void
}

function Times({ times, selectedTime, onSelect }: TimesProps) {
  const { t } = useTranslation()
  const width = useWindowDimensions().width < 960 ? '31%' : '23.5%'
  if (times.length === 0) return <Text color="textSoft">{t('careAppointmentPage.noTimes')}</Text>
  return (
    <View role="radiogroup" aria-label={t('careAppointmentPage.timeAvailable')} style={styles.times}>
      {times.map((time) => {
        const isChosen = time === selectedTime
        return (
          <Tappable
            key={time}
            role="radio"
            aria-label={time}
            aria-checked={isChosen}
            onPress={() => onSelect(time)}
            style={[styles.time, { width }, isChosen && styles.chosen]}
          >
            <Text kind="button" color={isChosen ? 'onPrimary' : 'text'} centered>
              {time}
            </Text>
          </Tappable>
        )
      })}
    </View>
  )
}

function Note({ bloc }: { readonly bloc: CareAppointmentBloc }) {
  const { t } = useTranslation()
  const note = useBlocState(bloc, (state) => state.note)
  return (
    <TextField
      label={t('followUp.noteForDoctor') + t('followUp.optional')}
      hint={t('followUp.enterANoteForDoctor')}
      value={note}
      onChange={(text) => bloc.add(new OnNoteChangedEvent({ note: text }))}
      isMultiline
      testID="note_for_doctor"
    />
  )
}

function showBookingConfirmation(): Promise<void> {
  const t = i18next.t
  return showAlertSheet({
    picture: <Image source={require('../../../../assets/images/screen_doctor.png')} style={styles.picture} />,
    title: t('followUp.consultationBookedSuccessfully'),
    content: t('followUp.consultBookedSuccessDescription'),
    testID: 'booked_sheet',
  })
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  time: { minHeight: touchTarget, justifyContent: 'center', borderRadius: radius.m, backgroundColor: colors.field },
  chosen: { backgroundColor: colors.primary },
  picture: { width: 234, height: 180 },
})
