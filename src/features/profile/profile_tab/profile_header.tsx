import Settings from 'lucide-react-native/icons/settings'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AppConfig } from '../../../session/build_settings'
import { PageTapped } from '../../../state/dashboard_bloc'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useSession } from '../../../ui/bloc_hooks'
import { useDashboard } from '../../../ui/dashboard_context'
import { push } from '../../../ui/navigation/navigation'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { SignInButton, SwitchProfileBarWidget } from '../../../ui/pages/app_bar_actions'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'
import { breakOnlyAtSpaces } from '../../../ui/whole_words'
import { UploadPhotoButton } from '../photo/upload_photo_button'

export function ProfileHeader() {
  const { t } = useTranslation()
  const { fullname, carePackage, isMember } = useSession(({ fullname, carePackage, token }) => ({
    fullname,
    carePackage,
    isMember: token !== null,
  }))
  return (
    <View style={styles.header}>
      <View style={styles.corner}>
        <SettingsButton />
      </View>
      <UploadPhotoButton />
      {AppConfig.isCare && <CarePackageLabel carePackage={carePackage} />}
      <Text kind="title_3" isHeader centered testID="profilePage_name">
        {breakOnlyAtSpaces(isMember ? fullname : t('greeting.nameOfGuest')).toUpperCase()}
      </Text>
      {isMember ? <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} /> : <SignInButton />}
    </View>
  )
}

export function SettingsButton() {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  async function open(): Promise<void> {
    const wantsSubscription = await push('/setting')
    if (wantsSubscription) dashboard.add(new PageTapped({ tab: 'subscription' }))
  }
  return (
    <Tappable role="button" onPress={() => void open()} style={styles.settings} testID="profilePage_settings">
      <Settings size={22} color={colors.text} aria-hidden />
      <Text kind="caption">{t('profilePage.settings')}</Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  header: { alignItems: 'center', gap: space.s },
  corner: { position: 'absolute', top: -space.s, right: -space.s },
  settings: { minWidth: touchTarget, minHeight: touchTarget, alignItems: 'center', paddingHorizontal: space.s },
})
