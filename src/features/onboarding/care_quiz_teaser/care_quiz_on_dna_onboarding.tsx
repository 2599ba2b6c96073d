import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { build } from '../../../session/build_settings'
import { userRepository } from '../../../session/user_repository'
import { Button } from '../../../ui/button'
import { GradientText } from '../../../ui/gradient'
import { push, replace } from '../../../ui/navigation/navigation'
import { getCarePackageAsset, getPackageTextColors } from '../../../ui/packages/package_styles'
import { ChangeLanguageActionWidget } from '../../../ui/pages/app_bar_actions'
import { Page } from '../../../ui/pages/page'
import { Logo } from '../../../ui/pictures/logo'
import { NetworkImage } from '../../../ui/pictures/network_image'
import { Text } from '../../../ui/text'
import { space } from '../../../ui/theme'
import { Helix } from '../helix'

const packageName = 'CARE Gold'
const from = '/dna_quiz_get_start_page'

/** Starts the quiz. Guests must sign in first. `from` tells the next pages to continue with the quiz. */
function getStarted(): void {
  const { token, kitId } = userRepository
  if (token === null) void push('/login', { from, onLoginSuccess: () => replace('/switch-profile', { from }) })
  else void push(kitId === null ? '/care/quiz-do-not-have-dna-page' : '/care/quiz-show-dna-result-page', { from })
}

export function CAREQuizOnDNAOnboarding() {
  const { t } = useTranslation()
  const { width, height } = useWindowDimensions()
  return (
    <Page title={<Logo app="care" />} actions={<ChangeLanguageActionWidget />}>
      <ScrollView contentContainerStyle={styles.content}>
        <NetworkImage
          url={getCarePackageAsset('gold')}
          width={width * 0.6}
          height={height * 0.35}
          fit="contain"
          whenFailed={<Helix width={96} height={height * 0.35} />}
        />
        <GradientText
          kind="title_2"
          gradient={getPackageTextColors('gold')}
          isHeader
          centered
          lines={1}
          style={styles.name}
        >
          {packageName}
        </GradientText>
        <Text kind="headline" color="accent" centered style={styles.subtitle}>
          {t('careQuizStartPage.subtitle')}
        </Text>
        <Text kind="callout" color="textSoft" centered style={styles.body}>
          {t('careQuizStartPage.body')}
        </Text>
        <View style={styles.buttons}>
          <Button label={t('careQuizStartPage.getStartedButton')} onPress={getStarted} kind="accent" />
          <Button
            kind="secondary"
            label={t('careSelectPackagePage.selectPackage')}
            onPress={() =>
              push('/webview', {
                url: `${build().BASE_API_URL}care/select-package`,
                widgetTitle: <Logo app="care" />,
              })
            }
          />
        </View>
      </ScrollView>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', paddingHorizontal: space.m, paddingVertical: space.l },
  name: { fontSize: 24, lineHeight: 36 },
  subtitle: { marginTop: space.l },
  body: { maxWidth: 310, marginTop: space.s, marginBottom: space.l },
  buttons: { width: '100%', maxWidth: 500, gap: space.s },
})
