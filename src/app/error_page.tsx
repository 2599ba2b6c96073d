import { useTranslation } from 'react-i18next'
import { MessagePage } from '../ui/pages/message_page'
import { Text } from '../ui/text'

/** Shown for a route that does not exist. */
export function ErrorPage() {
  const { t } = useTranslation()
  return (
    <MessagePage title={t('error.error')}>
      <Text centred>{t('error.pageNotFound')}</Text>
    </MessagePage>
  )
}
