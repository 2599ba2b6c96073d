import { useTranslation } from 'react-i18next'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import type { Account } from '../../../api/accounts/account'
import { AppConfig } from '../../../session/build_settings'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useBlocState, useSession } from '../../../ui/bloc_hooks'
import { useDashboard, useTabController } from '../../../ui/dashboard_context'
import { CarePackageCardWidget } from '../../../ui/packages/care_package_badges'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { BottomActions } from './bottom_actions'
import { GuestProfile } from './guest_profile'
import { KitCard } from './kit_card'
import { PersonalData } from './personal_data'
import { ProfileFetched, profileController } from './profile_bloc'
import { ProfileHeader } from './profile_header'
import { ReferralCard } from './referral_card'

export function ProfilePage() {
  // Don't use `isGuest` here, because it is false while the user signs in or out.
  const hasProfile = useSession((user) => user.token !== null && user.profileId !== null)
  return hasProfile ? <MemberProfile /> : <GuestProfile />
}

function MemberProfile() {
  const bloc = useTabController(profileController)
  const { status, profile, hasRewards, errorMessage } = useBlocState(bloc, (state) => state)
  const reload = () => bloc.add(new ProfileFetched())
  const actions = <BottomActions bloc={bloc} />
  // On low screens, fixed buttons would cover half of the page.
  const areActionsFixed = useWindowDimensions().height >= 640
  return (
    <Page bottom={areActionsFixed && actions}>
      <ScrollContent onRefresh={reload}>
        <ProfileHeader />
        <View style={styles.content}>
          <LoadedContent status={status} errorMessage={errorMessage} onReload={reload} data={profile}>
            {(profile) => (
              <>
                {AppConfig.isCare ? <CareCard profile={profile} /> : <KitCard profile={profile} />}
                {AppConfig.isDNA && <ReferralCard profile={profile} hasRewards={hasRewards} />}
                <PersonalData profile={profile} />
              </>
            )}
          </LoadedContent>
        </View>
        {!areActionsFixed && actions}
      </ScrollContent>
    </Page>
  )
}

function CareCard({ profile: { carePackage } }: { readonly profile: Account }) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  if (!carePackage) return null
  return (
    <View style={styles.care}>
      <Text kind="headline" isHeader>
        {t('profilePage.careSubscription')}
      </Text>
      <CarePackageCardWidget
        carePackage={carePackage}
        onPressed={() => dashboard.add(new PageTapped({ tab: 'care' }))}
      />
    </View>
  )
}

const styles = StyleSheet.create({ content: { flexGrow: 1, gap: space.l }, care: { gap: space.s } })
