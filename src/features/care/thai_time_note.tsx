import { useTranslation } from 'react-i18next'
import { isDeviceInThaiTime } from '../../core/server_date'
import { Text } from '../../ui/text'

/** Explains that appointments are in Thai time. Hidden if the phone also uses Thai time. */
export function ThaiTimeNote() {
  const { t } = useTranslation()
  if (isDeviceInThaiTime()) return null
  return (
    <Text kind="subheadline" color="textSoft">
      {t('careAppointmentPage.thaiTime')}
    </Text>
  )
}
