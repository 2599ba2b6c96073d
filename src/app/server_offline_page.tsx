import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import type { ServerStatus } from '../api/app/app_repository'
import { AppCheckServerStatus, authenticationBloc } from '../authentication/authentication_bloc'
import { onAppResumed } from '../platform/app_lifecycle'
import { MessagePage } from '../ui/pages/message_page'
import { Text } from '../ui/text'

const pictures = {
  maintenance: require('../../assets/images/server_maintenance.png'),
  error: require('../../assets/images/server_error.png'),
}

export function ServerOfflinePage({ serverStatus }: { readonly serverStatus: ServerStatus }) {
  const { t } = useTranslation()
  const isMaintenance = serverStatus === 'MAINTENANCE'

  useEffect(() => onAppResumed(() => authenticationBloc().add(new AppCheckServerStatus())), [])

  return (
    <MessagePage
      picture={
        <Image source={isMaintenance ? pictures.maintenance : pictures.error} style={{ width: 240, height: 200 }} />
      }
      title={t(isMaintenance ? 'serverOfflinePage.titleMaintenance' : 'serverOfflinePage.titleOffline')}
      buttons={null}
    >
      <Text centered>
        {t(isMaintenance ? 'serverOfflinePage.descriptionMaintenance' : 'serverOfflinePage.descriptionOffline')}
      </Text>
    </MessagePage>
  )
}
