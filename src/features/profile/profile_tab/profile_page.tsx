import { LinearGradient } from 'expo-linear-gradient'
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import type { Account } from '../../../api/accounts/account'
import { AppConfig } from '../../../session/build_settings'
import { PageTapped } from '../../../state/dashboard_bloc'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { useDashboard } from '../../../ui/dashboard_context'
import { CarePackageCardWidget } from '../../../ui/packages/care_package_badges'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { pageContent, ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { BottomActions } from './bottom_actions'
import { KitCard } from './kit_card'
import { PersonalData } from './personal_data'
import { ProfileBloc, ProfileFetched } from './profile_bloc'
import { ProfileHeader, SettingsButton } from './profile_header'
import { ReferralCard } from './referral_card'

/** Who uses the app, with kit or package, friends and coins. */
export function ProfilePage() {
  const bloc = useBloc(() => new ProfileBloc())
  const { status, profile, hasRewards, errorMessage } = useBlocState(bloc, (state) => state)
  const loadAnew = () => bloc.add(new ProfileFetched())
  useEffect(() => bloc.add(new ProfileFetched()), [bloc])
  return (
    // The header has the way to the settings, once it is there.
    <Page actions={profile || status === 'success' ? null : <SettingsButton />} bottom={<BottomActions bloc={bloc} />}>
      <LoadedContent status={status} errorMessage={errorMessage} onReload={loadAnew}>
        {() =>
          profile ? (
            <ScrollContent onRefresh={loadAnew} style={styles.content}>
              <ProfileHeader />
              {AppConfig.isCare ? (
                <CareCard profile={profile} />
              ) : (
                <>
                  <KitCard profile={profile} />
                  <ReferralCard profile={profile} hasRewards={hasRewards} />
                </>
              )}
              <PersonalData profile={profile} />
            </ScrollContent>
          ) : (
            <GuestProfile />
          )
        }
      </LoadedContent>
    </Page>
  )
}

function CareCard({ profile: { carePackage } }: { readonly profile: Account }) {
  const dashboard = useDashboard()
  if (!carePackage) return null
  return (
    <View style={styles.care}>
      <Text kind="headline" isHeader>
        CARE Subscription
      </Text>
      <CarePackageCardWidget
        carePackage={carePackage}
        onPressed={() => dashboard.add(new PageTapped({ tab: 'care' }))}
      />
    </View>
  )
}

/** Shows what a profile will hold, and lets it fade. */
function GuestProfile() {
  return (
    <View style={[pageContent, styles.content, styles.guest]}>
      <ProfileHeader />
      <View style={styles.preview}>
        <PersonalData profile={guest} />
        <LinearGradient colors={['#FFFFFF00', '#FFFFFF']} locations={[0.15, 0.9]} style={StyleSheet.absoluteFill} />
      </View>
    </View>
  )
}

const guest = { firstName: 'Guest', gender: 'none', kitStatus: '' }

const styles = StyleSheet.create({
  content: { gap: space.l },
  care: { gap: space.s },
  guest: { flex: 1, paddingBottom: 0 },
  preview: { flex: 1, overflow: 'hidden' },
})
