import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { isFeatureEnabled } from '../../../api/app/app_feature'
import { AppConfig } from '../../../session/build_settings'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { useDashboard } from '../../../ui/dashboard_context'
import { goPremium } from '../../../ui/navigation/go_premium'
import { push } from '../../../ui/navigation/navigation'
import { UnlockYourDNAButtonWidget } from '../../../ui/pages/app_bar_actions'
import { Page } from '../../../ui/pages/page'
import { pageContent } from '../../../ui/pages/scroll_content'
import { EditButton } from './bottom_actions'
import { PersonalData } from './personal_data'
import { ProfileHeader } from './profile_header'

export function GuestProfile() {
  const { t } = useTranslation()
  return (
    <Page bottom={AppConfig.isDNA ? <SignUpButtons /> : <EditButton />}>
      <View style={[pageContent, styles.page]}>
        <ProfileHeader />
        <View style={styles.preview} aria-hidden>
          <PersonalData profile={{ firstName: t('greeting.nameOfGuest'), gender: 'none', kitStatus: '' }} />
          <LinearGradient colors={['#FFFFFF00', '#FFFFFF']} locations={[0.15, 0.9]} style={StyleSheet.absoluteFill} />
        </View>
      </View>
    </Page>
  )
}

function SignUpButtons() {
  const { t } = useTranslation()
  const isMarketplaceEnabled = useBlocState(useDashboard(), (state) =>
    isFeatureEnabled(state.appFeatures, 'marketplace'),
  )
  return (
    <>
      <Button
        label={t('profilePage.createAccount')}
        onPress={() => void push('/register', { signUpMethod: 'profile_page' })}
      />
      <UnlockYourDNAButtonWidget source="profile_page" onPressed={() => goPremium({ isMarketplaceEnabled })} />
    </>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingBottom: 0 },
  preview: { flex: 1, overflow: 'hidden' },
})
