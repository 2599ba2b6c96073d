import { type RouteProp, useRoute } from '@react-navigation/native'
import { useTranslation } from 'react-i18next'
import { MessagePage } from './message_page'
import { type PageParameters, pageOf, type Screen } from './navigation'

/** The screen of a route that has none yet. No build for production is made while one is left. */
export const notBuilt = async (): Promise<Screen<object>> => NotBuiltPage

function NotBuiltPage() {
  const { t } = useTranslation()
  const { params } = useRoute<RouteProp<PageParameters, 'page'>>()
  return <MessagePage title={pageOf(params.id)?.route ?? ''} message={t('app.notBuilt')} />
}
