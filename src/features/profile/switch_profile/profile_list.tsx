import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { AppConfig } from '../../../session/build_settings'
import { areReportsReady } from '../../../session/kit_status'
import { userRepository } from '../../../session/user_repository'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { popUntil, popWith, push } from '../../../ui/navigation/navigation'
import { StartUsingWithoutKitButton } from '../../../ui/packages/package_views'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { openNextPage } from './next_page'
import { showAskToContinueQuizModal, showProfileConfirmDialog } from './profile_dialogs'
import { ProfileItemWidget } from './profile_item_widget'
import {
  hasKitCode,
  loadStatusOf,
  type Profile,
  StartWithoutUsingKitPressed,
  type SwitchProfileBloc,
  SwitchProfileFetched,
  SwitchProfileSelected,
} from './switch_profile_bloc'

interface ProfileListProps {
  readonly bloc: SwitchProfileBloc
  readonly from?: string
}

export function ProfileList({ bloc, from }: ProfileListProps) {
  const { t } = useTranslation()
  const { status, profiles, errorMessage } = useBlocState(bloc, (state) => state)
  const isForMenu = from === '/personalized-menu'
  useBlocListener(bloc, (_, now) => {
    if (now.status !== 'selected' || !now.profileSelected) return
    if (isForMenu) popWith('/switch-profile', true)
    else openNextPage(now.profileSelected, from, now.isPreConsultPaymentDone === true)
  })

  async function onProfilePressed(profile: Profile) {
    if (from === '/care/quiz' && profile.isQuizDone && !(await showAskToContinueQuizModal())) return
    if (isForMenu) {
      const isConfirmed = await showProfileConfirmDialog(profile)
      if (!isConfirmed) return
      if (profile.profileId === userRepository.profileId) {
        popUntil((route) => route === '/personalized-menu')
        return
      }
    }
    bloc.add(new SwitchProfileSelected({ profile }))
  }

  async function addProfile() {
    const result = await (AppConfig.isCare ? push('/registerProfile') : push('/register-kit', { selectUsing: 'other' }))
    bloc.add(result === 'startUsingWithoutKit' ? new StartWithoutUsingKitPressed() : new SwitchProfileFetched())
  }

  const title = titleOf(from)
  return (
    <Page onBack={status === 'inProgress' ? null : undefined}>
      <LoadedContent
        status={loadStatusOf(status)}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new SwitchProfileFetched())}
      >
        {() => (
          <ScrollContent style={styles.content}>
            {title && (
              <Text
                kind="title_1"
                isHeader
                centered
                style={styles.title}
                testID={isForMenu ? 'personalizeMenu_title' : 'switchProfilePage_title'}
              >
                {t(title)}
              </Text>
            )}
            {profiles.map((profile, index) => (
              <ProfileItemWidget
                key={profile.profileId ?? index}
                profile={profile}
                index={index}
                isDisabled={isForMenu && !areReportsReady(profile.kitStatus)}
                onPress={() => void onProfilePressed(profile)}
              />
            ))}
            <Button
              kind="outlined"
              label={t('switchProfilePage.addNewProfile')}
              onPress={() => void addProfile()}
              style={styles.add}
              testID="switchProfilePage_addProfileButton"
            />
            {AppConfig.isDNA && profiles.length > 0 && !hasKitCode(profiles) && (
              <StartUsingWithoutKitButton onPressed={() => bloc.add(new StartWithoutUsingKitPressed())} />
            )}
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

function titleOf(from: string | undefined) {
  switch (from) {
    case undefined:
      return 'switchProfilePage.title'
    case '/care/quiz':
      return 'switchProfilePage.whoDoingQuiz'
    case '/personalized-menu':
      return 'velmorScan.yourPersonalizedMenu'
    default:
      return null
  }
}

const styles = StyleSheet.create({
  content: { gap: 12, paddingTop: space.s },
  title: { marginVertical: space.m },
  add: { marginTop: space.s },
})
