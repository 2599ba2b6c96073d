import { useTranslation } from 'react-i18next'
import { Image } from 'react-native'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import { launchUrl } from '../../state/launch_url'
import { useBlocState } from '../../ui/bloc_hooks'
import { DialogContent } from '../../ui/dialogs/alerts'
import { type Close, showSheet } from '../../ui/dialogs/dialog_stack'
import { Markdown } from '../../ui/markdown'
import { AppImageWidget } from '../../ui/pictures/app_image'
import { serverColor } from '../../ui/server_color'
import { Text } from '../../ui/text'
import { colors } from '../../ui/theme'

/** Resolves to the user's choice, or to undefined if the user closes the sheet. */
export function showPrivacyModal(dashboard: DashboardBloc): Promise<boolean | undefined> {
  return showSheet<boolean>((close) => <PrivacyNotice dashboard={dashboard} close={close} />, {
    testID: 'velmor_scan_privacy',
  })
}

interface PrivacyNoticeProps {
  readonly dashboard: DashboardBloc
  readonly close: Close<boolean>
}

function PrivacyNotice({ dashboard, close }: PrivacyNoticeProps) {
  const { t } = useTranslation()
  const { privacyImage, privacyTitle, privacyTitleColor, privacyContent } =
    useBlocState(dashboard, (state) => state.velmorScanPrivacyData) ?? {}
  return (
    <DialogContent
      picture={
        <AppImageWidget
          url={privacyImage}
          {...pictureSize}
          fallback={<Image source={builtInPicture} style={pictureSize} />}
        />
      }
      buttons={[
        { label: t('velmorScan.Accept'), onPress: () => close(true), testID: 'velmor_scan_accept' },
        { label: t('velmorScan.Cancel'), kind: 'outlined', onPress: () => close(false), testID: 'velmor_scan_cancel' },
      ]}
      isStacked
    >
      <Text kind="title_3" isHeader centered style={{ color: serverColor(privacyTitleColor, colors.text) }}>
        {privacyTitle || t('velmorScan.privacyTitle')}
      </Text>
      <Markdown
        text={(privacyContent || t('velmorScan.privacyContent')).replaceAll('::enter::', '\n')}
        centered
        onLink={launchUrl}
      />
    </DialogContent>
  )
}

const builtInPicture = require('../../../assets/images/velmor_scan_privacy.png')
const pictureSize = { width: 240, height: 180 } as const
