import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AuthenticationLogoutRequested, authenticationBloc } from '../../../authentication/authentication_bloc'
import { initLogger } from '../../../core/console_log'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { popWithoutHome, push, replaceAll } from '../../../ui/navigation/navigation'
import { ChangeLanguageActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Logo } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { colors, space } from '../../../ui/theme'
import { showAlreadyHaveCareModal } from './profile_dialogs'
import { ProfileItemWidget } from './profile_item_widget'
import {
  loadStatusOf,
  type Profile,
  type SwitchProfileBloc,
  SwitchProfileFetched,
  SwitchProfileSelected,
} from './switch_profile_bloc'

const log = initLogger('SwitchProfileFromCareQuizPage')

interface QuizProfileProps {
  readonly bloc: SwitchProfileBloc
  readonly from: string
}

/** Lets the user select a profile for the Care quiz. The quiz uses the DNA result of this profile. */
export function SwitchProfileFromCareQuizPage({ bloc, from }: QuizProfileProps) {
  const { status, errorMessage } = useBlocState(bloc, (state) => state)
  useBlocListener(bloc, (before, now) => {
    if (before.status !== now.status && now.status === 'selected' && now.profileSelected)
      openQuiz(now.profileSelected, from)
  })
  return (
    <Page
      title={<Logo app="care" />}
      onBack={status === 'inProgress' ? null : undefined}
      actions={<ChangeLanguageActionWidget />}
      style={styles.page}
    >
      <LoadedContent
        status={loadStatusOf(status)}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new SwitchProfileFetched())}
      >
        {() => <ProfileChoice bloc={bloc} />}
      </LoadedContent>
    </Page>
  )
}

function ProfileChoice({ bloc }: { readonly bloc: SwitchProfileBloc }) {
  const { t } = useTranslation()
  const profiles = useBlocState(bloc, (state) => state.profiles)

  async function choose(profile: Profile) {
    if (profile.carePackage && !(await showAlreadyHaveCareModal())) return
    bloc.add(new SwitchProfileSelected({ profile }))
  }

  return (
    <ScrollContent style={styles.content}>
      <Text kind="title_2" isHeader centered style={styles.title}>
        {t('careQuizSwitchProfilePage.title')}
      </Text>
      {profiles.map((profile, index) => (
        <ProfileItemWidget
          key={profile.profileId ?? index}
          profile={profile}
          index={index}
          onPress={() => void choose(profile)}
        />
      ))}
      <View style={styles.divider} />
      <Button
        kind="secondary"
        label={t('careQuizSwitchProfilePage.changeAccountButton')}
        // The quiz stays open, but the dashboard needs a session.
        onPress={() => authenticationBloc().add(new AuthenticationLogoutRequested({ keepsPages: popWithoutHome() }))}
      />
    </ScrollContent>
  )
}

function openQuiz({ carePackage, kitId }: Profile, from: string): void {
  if (carePackage) {
    log.info('go to care page')
    replaceAll('/dashboard')
  } else if (kitId !== null) {
    log.info('go to care quiz dna result page')
    void push('/care/quiz-show-dna-result-page', { from })
  } else {
    log.info('go to care quiz no dna result page')
    void push('/care/quiz-do-not-have-dna-page', { from })
  }
}

const styles = StyleSheet.create({
  page: { backgroundColor: colors.field },
  content: { gap: 12, paddingTop: 0 },
  title: { marginVertical: space.m },
  divider: { marginVertical: space.s, borderBottomWidth: 1.5, borderStyle: 'dotted', borderColor: colors.border },
})
