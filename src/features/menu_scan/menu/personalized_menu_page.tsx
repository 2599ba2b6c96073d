import i18next from 'i18next'
import { useTranslation } from 'react-i18next'
import { FlatList, StyleSheet, View } from 'react-native'
import { Button } from '../../../ui/button'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { Divider } from '../../../ui/divider'
import { usePageBack } from '../../../ui/navigation/back_press'
import type { Routes } from '../../../ui/navigation/navigation'
import { Page } from '../../../ui/pages/page'
import { pageContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { backToCamera, leaveScan } from '../scan_navigation'
import { DishRow } from './dish_row'
import { HorizontalProfileWidget } from './horizontal_profile_widget'

export function PersonalizedMenu({ result }: Routes['/personalized-menu']) {
  const { t } = useTranslation()
  usePageBack(() => {
    void askToExit()
    return true
  })
  return (
    <Page
      title={t('velmorScan.yourPersonalizedMenu')}
      onBack={() => void askToExit()}
      bottom={<Button label={t('velmorScan.scanAgain')} icon="search" onPress={backToCamera} testID="scan_again" />}
    >
      <FlatList
        data={result}
        // The index is the key, because a menu can contain the same dish twice.
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => <DishRow dish={item} />}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={
          <View style={styles.top}>
            <HorizontalProfileWidget />
            <Text kind="subheadline" color="textSoft" centered>
              {t('velmorScan.basedOnYourDNAResults')}
            </Text>
          </View>
        }
        contentContainerStyle={[pageContent, styles.list]}
        testID="dishes"
      />
    </Page>
  )
}

async function askToExit(): Promise<void> {
  const t = i18next.t
  const isLeaving = await showAppAlertDialog<boolean>({
    title: t('velmorScan.exitVelmorScan'),
    content: t('velmorScan.exitVelmorScanDetail'),
    buttons: [
      { label: t('velmorScan.exit'), answer: true },
      { label: t('velmorScan.stay'), answer: false },
    ],
    isDismissible: false,
    testID: 'scan_leave',
  })
  if (isLeaving) leaveScan()
}

const styles = StyleSheet.create({
  list: { gap: 0 },
  top: { gap: 12, paddingBottom: 12 },
})
