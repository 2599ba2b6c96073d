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

export function VelmorScan(args: Routes['/velmor-scan']) {
  if (userRepository.kitId === null) return <WithoutKit />
  // The user must first accept the terms of the menu scan on the dashboard.
  return sharedPrefs.values.isAcceptPrivacyVelmorScan ? <VelmorScanPage {...args} /> : <AskOnDashboard args={args} />
}

function AskOnDashboard({ args }: { readonly args: Routes['/velmor-scan'] }) {
  useEffect(() => replaceAll('/dashboard', { opensVelmorScan: args }), [args])
  return <LoadingView />
}

function WithoutKit() {
  const { t } = useTranslation()
  return (
    <MessagePage
      picture={<Image source={require('../../../../assets/images/velmor_scan_tutorial.png')} style={pictureSize} />}
      title={t('velmorScan.velmorScanNotAvailable')}
      buttons={<Button label={t('dialog.closeButton')} onPress={() => openTab('report')} />}
    >
      <Text centered>{t('velmorScan.velmorScanNotAvailableDescription')}</Text>
    </MessagePage>
  )
}

const pictureSize = { width: 205, height: 205 } as const
