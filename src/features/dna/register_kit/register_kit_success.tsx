import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { useSession } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { openTab } from '../../../ui/navigation/go_home'
import type { Routes } from '../../../ui/navigation/navigation'
import { getKitPackageImage } from '../../../ui/packages/package_styles'
import { MessagePage } from '../../../ui/pages/message_page'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, radius, space } from '../../../ui/theme'

export function RegisterKitSuccess({ isMainKit = false, packageId, packageName }: Routes['/register-kit-success']) {
  const { t } = useTranslation()
  // The session already contains the profile that owns the new kit.
  const { kitId, isPremium } = useSession((user) => ({
    kitId: user.kitCode ?? '',
    isPremium: user.isPremium,
  }))
  return (
    <MessagePage
      buttons={
        <Button
          label={t('registerKitComplete.seeReportBtn')}
          onPress={() => openTab('report')}
          testID="registerKitSuccessPage_seeReportButton"
        />
      }
    >
      <Text kind="title_2" color="primary" isHeader centered testID="registerKitSuccessPage_title">
        {isMainKit ? t('registerKitComplete.titleRegisterKit') : t('registerKitComplete.titleAddNewProfile')}
      </Text>
      <View style={styles.card}>
        <NetworkImage
          url={getKitPackageImage(packageId)}
          width={PICTURE_SIZE}
          height={PICTURE_SIZE}
          borderRadius={radius.m}
        />
        <Text kind="title_3" centered testID="registerKitSuccessPage_title">
          {packageName ?? (isPremium ? 'Premium' : 'Standard')}
        </Text>
        <Text kind="subheadline" color="textSoft" centered testID="registerKitSuccessPage_subtitle">
          {t('registerKitComplete.kitId', { kitId })}
        </Text>
      </View>
      <Text centered>{t('registerKitComplete.description1')}</Text>
      <Text color="textSoft" centered>
        {t('registerKitComplete.description2')}
      </Text>
    </MessagePage>
  )
}

const PICTURE_SIZE = 200

const styles = StyleSheet.create({
  card: {
    ...AppBoxDecoration.card,
    alignSelf: 'center',
    // On narrow phones, the texts would otherwise be narrower than the picture.
    minWidth: PICTURE_SIZE + 2 * space.m,
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
  },
})
