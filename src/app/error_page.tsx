import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import { MessagePage } from '../ui/pages/message_page'
import { Text } from '../ui/text'

export function ErrorPage() {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={
        <Image source={require('../../assets/images/server_error.png')} alt="" style={{ width: 240, height: 200 }} />
      }
      title={t('error.error')}
    >
      <Text centered>{t('error.pageNotFound')}</Text>
    </MessagePage>
  )
}
