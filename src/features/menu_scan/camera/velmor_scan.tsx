import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import { sharedPrefs } from '../../../session/shared_prefs'
import { userRepository } from '../../../session/user_repository'
import { Button } from '../../../ui/button'
import { openTab } from '../../../ui/navigation/go_home'
import { type Routes, replaceAll } from '../../../ui/navigation/navigation'
import { LoadingView } from '../../../ui/pages/load_states'
import { MessagePage } from '../../../ui/pages/message_page'
import { Text } from '../../../ui/text'
import { VelmorScanPage } from './velmor_scan_page'

export function VelmorScan(opening: Routes['/velmor-scan']) {
  // Links and push messages can open this page directly, but the user accepts its terms on the dashboard.
  if (!sharedPrefs.values.isAcceptPrivacyVelmorScan) return <AskOnDashboard opening={opening} />
  return userRepository.kitId === null ? <WithoutKit /> : <VelmorScanPage {...opening} />
}

function AskOnDashboard({ opening }: { readonly opening: Routes['/velmor-scan'] }) {
  useEffect(() => replaceAll('/dashboard', { opensVelmorScan: opening }), [opening])
  return <LoadingView />
}

function WithoutKit() {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={<Image source={require('../../../../assets/images/velmor_scan_tutorial.png')} style={picture} />}
      title={t('menuScan.velmorScanNotAvailable')}
      buttons={<Button label={t('dialog.closeButton')} onPress={() => openTab('report')} />}
    >
      <Text centered>{t('menuScan.velmorScanNotAvailableDescription')}</Text>
    </MessagePage>
  )
}

const picture = { width: 205, height: 205 } as const
