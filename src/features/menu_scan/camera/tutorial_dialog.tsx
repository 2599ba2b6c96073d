import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { VelmorScanPrivacyData } from '../../../api/menu_scan/velmor_scan_repository'
import { sharedPrefs } from '../../../session/shared_prefs'
import { launchUrl } from '../../../state/launch_url'
import { CloseButtonWidget } from '../../../ui/close_button'
import { DialogContent } from '../../../ui/dialogs/alerts'
import { showDialog } from '../../../ui/dialogs/dialog_stack'
import { Markdown } from '../../../ui/markdown'
import { AppImageWidget } from '../../../ui/pictures/app_image'
import { serverColor } from '../../../ui/server_color'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'

type Welcome = VelmorScanPrivacyData | null | undefined

export async function showTutorialDialog(texts: Welcome): Promise<void> {
  const isRead = await showDialog<true>((close) => <Tutorial texts={texts} onClose={() => close(true)} />, {
    isDismissible: 'byBackButton',
    testID: 'scan_tutorial',
  })
  if (isRead) void sharedPrefs.update({ isAcceptTutorialVelmorScan: true })
}

function Tutorial({ texts, onClose }: { readonly texts: Welcome; readonly onClose: () => void }) {
  const { t } = useTranslation()
  const { welcomeImage, welcomeTitle, welcomeTitleColor, welcomeContent } = texts ?? {}
  return (
    <>
      <DialogContent
        picture={
          <AppImageWidget url={welcomeImage} {...size} fallback={<Image source={builtInPicture} style={size} />} />
        }
        buttons={[{ label: t('velmorScan.letsStart'), kind: 'accent', onPress: onClose }]}
      >
        <Text kind="title_3" isHeader centered style={{ color: serverColor(welcomeTitleColor, '#383938') }}>
          {welcomeTitle || t('velmorScan.welcomeTitle')}
        </Text>
        <Markdown
          text={(welcomeContent || t('velmorScan.welcomeContent')).replaceAll('::enter::', '\n')}
          onLink={launchUrl}
        />
      </DialogContent>
      <View style={styles.close}>
        <CloseButtonWidget onPress={onClose} />
      </View>
    </>
  )
}

const builtInPicture = require('../../../../assets/images/velmor_scan_tutorial.png')
const size = { width: 205, height: 205 } as const

const styles = StyleSheet.create({
  close: { position: 'absolute', top: space.m, right: space.m },
})
