import { useTranslation } from 'react-i18next'
import { Button } from '../../../ui/button'
import { replaceAll } from '../../../ui/navigation/navigation'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { MailPicture } from '../mail_picture'

export function RegisterSuccess() {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={<MailPicture />}
      title={t('registerSuccess.title')}
      buttons={<Button label={t('registerSuccess.login')} onPress={() => replaceAll('/login')} />}
    >
      <Text centered>{t('registerSuccess.description')}</Text>
    </MessagePage>
  )
}
