import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { CareSubscriptionMember } from '../../../api/care/subscription'
import { notificationSummaryBloc } from '../../../state/notification_summary_bloc'
import { useSession } from '../../../ui/bloc_hooks'
import { across } from '../../../ui/gradient'
import { Icon } from '../../../ui/icon'
import { push } from '../../../ui/navigation/navigation'
import { getPackageTextColors } from '../../../ui/packages/package_looks'
import { SwitchProfileBarWidget } from '../../../ui/pages/app_bar_actions'
import { ProfileImage } from '../../../ui/pictures/profile_image'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, column, space, touchTarget } from '../../../ui/theme'
import { showTutorialDialog } from '../tutorial/tutorial_dialog'
import { canUpgrade } from './membership'

/** Whose home it is, and what there is to discover. */
export function CarePageHeader({ careMember }: { readonly careMember: CareSubscriptionMember | null }) {
  const { shortName, profileImage, isPremium, fullname } = useSession(
    ({ shortName, profileImage, isPremium, fullname }) => ({ shortName, profileImage, isPremium, fullname }),
  )
  return (
    <View>
      <View style={styles.profile}>
        <ProfileImage size={32} fontSize={13} shortName={shortName} imageUrl={profileImage} isPremium={isPremium} />
        <Text kind="button" lines={2} style={styles.name}>
          {fullname}
        </Text>
        <SwitchProfileBarWidget summaryBloc={notificationSummaryBloc()} />
      </View>
      <FindOutBar canUpgrade={canUpgrade(careMember)} />
    </View>
  )
}

function FindOutBar({ canUpgrade }: { readonly canUpgrade: boolean }) {
  const { t } = useTranslation()
  const label = t(`carePage.header.${canUpgrade ? 'upgradeButton' : 'discoverButton'}`)
  return (
    <LinearGradient colors={getPackageTextColors('standard')} {...across}>
      <View style={styles.bar}>
        <Text kind="subheadline" color="onPrimary" lines={1} style={styles.name}>
          {t('carePage.header.findOut')}
        </Text>
        <Tappable
          role="button"
          aria-label={label}
          onPress={() => void (canUpgrade ? push('/care-select-package') : showTutorialDialog())}
          style={styles.action}
          testID="find_out"
        >
          <Text kind="button" color="onPrimary" style={canUpgrade && styles.link}>
            {label}
          </Text>
          {!canUpgrade && <Icon name="forward" size={18} color={colors.onPrimary} />}
        </Tappable>
      </View>
    </LinearGradient>
  )
}

const styles = StyleSheet.create({
  profile: { ...column, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: space.m },
  name: { flex: 1 },
  bar: { ...column, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  action: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  link: { textDecorationLine: 'underline' },
})
