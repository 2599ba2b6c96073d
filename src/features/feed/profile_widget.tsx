import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import { AppConfig } from '../../session/build_settings'
import { notificationSummaryBloc } from '../../state/notification_summary_bloc'
import { useSession } from '../../ui/bloc_hooks'
import { push } from '../../ui/navigation/navigation'
import { KitPackageBadge, PremiumBanner } from '../../ui/packages/package_views'
import { SignInButton, SwitchProfileBarWidget } from '../../ui/pages/app_bar_actions'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colors, column, space, touchTarget } from '../../ui/theme'

export function ProfileWidget() {
  const { t } = useTranslation()
  const { firstName, isPremium, isUpgradeOffered, isGuest } = useSession((user) => ({
    firstName: user.firstName === 'Guest' ? '' : user.firstName,
    isPremium: user.isPremium && AppConfig.isDNA,
    isUpgradeOffered: user.canUpgradePackage && !user.isGuest && AppConfig.isDNA,
    isGuest: user.isGuest,
  }))
  return (
    <View>
      <View style={styles.band}>
        <Image source={require('../../../assets/images/CI-left.png')} style={styles.strand} />
        <View style={styles.person}>
          <Text kind="subheadline" color="textSoft" lines={1}>
            {t('profileWidget.greetingMsg')}
          </Text>
          <Text kind="title_2" isHeader centered lines={1} testID="newsfeedPage_firstName">
            {firstName || t('greeting.nameOfGuest')}
          </Text>
          {isPremium && (
            <View>
              <KitPackageBadge isPremium label="PREMIUM" />
            </View>
          )}
          {isGuest ? <SignInButton /> : <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} />}
        </View>
        <Image source={require('../../../assets/images/CI-right.png')} style={styles.strand} />
      </View>
      {isUpgradeOffered && (
        <Tappable role="button" onPress={() => void push('/upgrade-package')} testID="newsfeedPage_upgradeBanner">
          <PremiumBanner height={touchTarget} />
        </Tappable>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  band: {
    ...column,
    minHeight: 130,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.s,
    backgroundColor: colors.background,
  },
  strand: { width: 88, height: 104 },
  person: { flex: 1, minWidth: 100, alignItems: 'center', paddingVertical: space.s },
})
