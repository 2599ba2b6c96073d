import { useTranslation } from 'react-i18next'
import { Image, ScrollView, StyleSheet, View } from 'react-native'
import type { DashboardBloc } from '../../state/dashboard_bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { Button } from '../../ui/button'
import { type Close, showSheet } from '../../ui/dialog_stack'
import { Markdown } from '../../ui/markdown'
import { serverColour } from '../../ui/server_colour'
import { Text } from '../../ui/text'
import { colors, space } from '../../ui/theme'
import { ServerPicture } from './server_picture'

/** Says what the scan of menus does with photos. Undefined when it is put away without an answer. */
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
    <>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <ServerPicture url={privacyImage} {...picture} own={<Image source={ownPicture} style={picture} alt="" />} />
        <Text kind="title_2" isHeader centred style={{ color: serverColour(privacyTitleColor, colors.text) }}>
          {privacyTitle || t('velmorScan.privacyTitle')}
        </Text>
        <Markdown text={(privacyContent || t('velmorScan.privacyContent')).replaceAll('::enter::', '\n')} />
      </ScrollView>
      <View style={styles.buttons}>
        <Button label={t('velmorScan.Accept')} onPress={() => close(true)} testID="velmor_scan_accept" />
        <Button
          label={t('velmorScan.Cancel')}
          kind="outlined"
          onPress={() => close(false)}
          testID="velmor_scan_cancel"
        />
      </View>
    </>
  )
}

const ownPicture = require('../../../assets/images/velmor_scan_privacy.png')
const picture = { width: 240, height: 180 } as const

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { alignItems: 'center', gap: space.m, paddingHorizontal: space.l, paddingBottom: space.m },
  buttons: { gap: space.s, padding: space.l, paddingTop: space.s },
})
