import { useTranslation } from 'react-i18next'
import { MessagePage } from '../ui/message_page'

/** Shown for a route that does not exist. */
export function ErrorPage() {
  const { t } = useTranslation()
  return <MessagePage title={t('error.error')} message={t('error.pageNotFound')} />
}
