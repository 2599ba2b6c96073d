import { useState } from 'react'
import { View } from 'react-native'
import { weekday } from '../../src/core/calendar'
import type { PlainDay } from '../../src/core/server_date'
import { MonthCalendar } from '../../src/ui/calendar/month_calendar'
import { Text } from '../../src/ui/text'
import { colors, space } from '../../src/ui/theme'

export const FreeDays = () => <Calendar isEnabled={isWorkday} />
export const FreeDaysWithSelection = () => <Calendar selectedDay={{ day: '2027-02-18' }} isEnabled={isWorkday} />
export const OneDay = () => <Calendar lastDay={firstDay} selectedDay={firstDay} />
export const CustomDays = () => <Calendar weekHeight={72} renderDay={renderDay} describeDay={describeDay} />

const firstDay = { day: '2027-01-28' }
const isWorkday = (day: PlainDay) => weekday(day) % 6 !== 0
const describeDay = () => 'free from 9:00'
const renderDay = ({ day }: PlainDay, isSelected: boolean) => (
  <View style={{ alignItems: 'center', borderRadius: 8, backgroundColor: isSelected ? colors.primarySoft : undefined }}>
    <Text>{Number(day.slice(-2))}</Text>
    <Text kind="caption">9:00</Text>
  </View>
)

function Calendar({ selectedDay, ...days }: Partial<Parameters<typeof MonthCalendar>[0]>) {
  const [selected, setSelected] = useState(selectedDay)
  return (
    <View style={{ padding: space.m }}>
      <MonthCalendar
        firstDay={firstDay}
        lastDay={{ day: '2027-04-02' }}
        {...days}
        selectedDay={selected}
        onSelect={setSelected}
      />
    </View>
  )
}
