import { type RouteProp, useRoute } from '@react-navigation/native'
import { useTranslation } from 'react-i18next'
import { MessagePage } from '../pages/message_page'
import { Text } from '../text'
import { type PageParameters, pageOf } from './navigation'

/** Stands in while the app grows. No build for production is made while a route needs it. */
export function NotBuiltPage() {
  const { t } = useTranslation()
  const { params } = useRoute<RouteProp<PageParameters, 'page'>>()
  return (
    <MessagePage title={pageOf(params.id)?.route}>
      <Text centred>{t('app.notBuilt')}</Text>
    </MessagePage>
  )
}
