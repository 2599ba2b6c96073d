import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { getDateWithoutTime } from '../../../core/date_format'
import { type PlainDay, plusDays } from '../../../core/server_date'
import { MonthCalendar } from '../../../ui/calendar/month_calendar'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { type Close, showSheet } from '../../../ui/dialogs/dialog_stack'

const MAX_DAYS_FROM_TODAY = 360

export function showDayPicker(title: string, chosen: PlainDay | null): Promise<PlainDay | undefined> {
  return showSheet<PlainDay>((close) => <DayPicker {...{ title, chosen, close }} />, { testID: 'day_picker' })
}

interface DayPickerProps {
  readonly title: string
  readonly chosen: PlainDay | null
  readonly close: Close<PlainDay>
}

function DayPicker({ title, chosen, close }: DayPickerProps) {
  const { t } = useTranslation()
  const [today] = useState(getDateWithoutTime)
  const [[firstDay, lastDay]] = useState(
    () => [plusDays(today, -MAX_DAYS_FROM_TODAY), plusDays(today, MAX_DAYS_FROM_TODAY)] as const,
  )
  const [day, setDay] = useState(chosen ?? today)
  return (
    <DialogContent
      title={title}
      buttons={[
        { label: t('dialog.cancelButton'), onPress: close },
        { label: t('dialog.confirmButton'), onPress: () => close(day), testID: 'day_picker_confirm' },
      ]}
    >
      <MonthCalendar firstDay={firstDay} lastDay={lastDay} selectedDay={day} onSelect={setDay} />
    </DialogContent>
  )
}
