import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { getDateWithoutTime, shortMonths } from '../../core/date_format'
import { parseBirthdate, plainDay, readDate, type ServerDate } from '../../core/server_date'
import { Wheel } from '../forms/wheel'
import { useLanguage } from '../texts'
import { space } from '../theme'
import { DialogContent } from './alerts'
import { type Close, showDialog } from './dialog_stack'

/** `text` is the current date of birth, such as "31/12/1990". */
export function showBirthdatePickerDialog(text?: string): Promise<ServerDate | undefined> {
  return showDialog((close) => <BirthdatePicker text={text} close={close} />, { testID: 'birthdate_picker' })
}

const FIRST_YEAR = 1920

function BirthdatePicker({ text, close }: { readonly text?: string; readonly close: Close<ServerDate> }) {
  const { t } = useTranslation()
  const language = useLanguage()
  const [lastYear] = useState(() => new Date().getFullYear())
  const currentValue = text ? parseBirthdate(text) : undefined
  const [date, setDate] = useState(() => initialDate(currentValue, lastYear))
  const [isChosen, setIsChosen] = useState(currentValue !== undefined)
  const daysInMonth = new Date(Date.UTC(date.year, date.month, 0)).getUTCDate()
  const day = Math.min(date.day, daysInMonth)

  function changeDate(part: Partial<PickerDate>): void {
    setDate((now) => ({ ...now, ...part }))
    setIsChosen(true)
  }
  const confirm = () => close(plainDay({ ...date, day }))
  return (
    <DialogContent
      title={t('birthdatePicker.title')}
      buttons={[
        { label: t('birthdatePicker.cancel'), onPress: close, testID: 'birthdate_picker_cancel' },
        {
          label: t('birthdatePicker.confirm'),
          onPress: confirm,
          isDisabled: !isChosen,
          testID: 'birthdate_picker_confirm',
        },
      ]}
    >
      <View style={styles.wheels}>
        <Wheel
          label={t('birthdatePicker.day')}
          values={numbers(1, daysInMonth)}
          index={day - 1}
          onChange={(index) => changeDate({ day: index + 1 })}
          testID="birthdate_picker_day"
        />
        <Wheel
          label={t('birthdatePicker.month')}
          values={shortMonths(language)}
          index={date.month - 1}
          onChange={(index) => changeDate({ month: index + 1 })}
          testID="birthdate_picker_month"
        />
        <Wheel
          label={t('birthdatePicker.year')}
          values={numbers(FIRST_YEAR, lastYear)}
          index={date.year - FIRST_YEAR}
          onChange={(index) => changeDate({ year: FIRST_YEAR + index })}
          testID="birthdate_picker_year"
        />
      </View>
    </DialogContent>
  )
}

interface PickerDate {
  readonly year: number
  readonly month: number
  readonly day: number
}

function initialDate(currentValue: ServerDate | undefined, lastYear: number): PickerDate {
  const { year, month, day } = readDate(currentValue ?? getDateWithoutTime())
  if (year < FIRST_YEAR) return { year: FIRST_YEAR, month: 1, day: 1 }
  if (year > lastYear) return { year: lastYear, month: 12, day: 31 }
  return { year, month, day }
}

const numbers = (first: number, last: number): string[] =>
  Array.from({ length: last - first + 1 }, (_, index) => String(first + index))

const styles = StyleSheet.create({
  wheels: { flexDirection: 'row', gap: space.s },
})
