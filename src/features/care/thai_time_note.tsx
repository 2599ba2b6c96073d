import { useTranslation } from 'react-i18next'
import { hasThaiClock } from '../../core/server_date'
import { Text } from '../../ui/text'

/** The doctors work in Thailand: tells by which clock their times go whoever has another one. */
export function ThaiTimeNote() {
  const { t } = useTranslation()
  if (hasThaiClock()) return null
  return (
    <Text kind="subheadline" color="textSoft">
      {t('careAppointmentPage.thaiTime')}
    </Text>
  )
}
