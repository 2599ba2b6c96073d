import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { SafeAreaView } from 'react-native-safe-area-context'
import { authenticationBloc, PublicAccountCreated } from '../../../authentication/authentication_bloc'
import { AppConfig } from '../../../session/build_settings'
import { mainTab } from '../../../state/dashboard_tabs'
import { useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { GradientText } from '../../../ui/gradient'
import { openTab } from '../../../ui/navigation/go_home'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { ChangeLanguageSwitch } from '../change_language_switch'
import { DNASplashView } from '../dna_splash_view'
import { titleGradient } from '../title_gradient'

export function DNAOnBoardingPage() {
  const { t } = useTranslation()
  const { height } = useWindowDimensions()
  useProgressDialog(
    useBlocState(authenticationBloc(), ({ createPublicAccountStatus }) => createPublicAccountStatus === 'creating'),
  )
  useBlocListener(authenticationBloc(), (before, { createPublicAccountStatus, errorMessage }) => {
    if (before.createPublicAccountStatus === createPublicAccountStatus) return
    if (createPublicAccountStatus === 'created') openTab(mainTab())
    if (createPublicAccountStatus === 'error') {
      showNotice(failureMessage(errorMessage ?? t('dnaOnBoardingPage.errorCreatingAccount')))
    }
  })

  return (
    <SafeAreaView style={styles.page}>
      <View style={styles.header}>
        <ChangeLanguageSwitch />
      </View>
      <ScrollView contentContainerStyle={styles.content}>
        <DNASplashView height={height > 800 ? 300 : 200} />
        <View style={styles.texts}>
          <GradientText kind="title_2" gradient={titleGradient} isHeader centered style={styles.title}>
            {t(`dnaOnBoardingPage.${AppConfig.isCare ? 'careTitle' : 'title'}`)}
          </GradientText>
          <Text centered color="textSoft" style={styles.body}>
            {t(`dnaOnBoardingPage.${AppConfig.isCare ? 'careBody' : 'body'}`)}
          </Text>
          <Button
            label={t('dnaOnBoardingPage.getStartedButton')}
            onPress={() => authenticationBloc().add(new PublicAccountCreated())}
            kind="accent"
          />
          <Tappable role="button" onPress={() => push('/login')} style={styles.signIn}>
            <Text kind="callout" color="textSoft" centered>
              <Text kind="button" color="primary">
                {t('dnaOnBoardingPage.signIn')}
              </Text>
              {t('dnaOnBoardingPage.toContinue')}
            </Text>
          </Tappable>
        </View>
      </ScrollView>
    </SafeAreaView>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.background },
  header: { flexDirection: 'row', justifyContent: 'flex-end', marginHorizontal: space.m, marginTop: space.m },
  content: { flexGrow: 1, justifyContent: 'center', paddingBottom: space.xxl },
  texts: { width: '100%', maxWidth: 500 + 2 * space.m, alignSelf: 'center', paddingHorizontal: space.m },
  title: { fontSize: 24, lineHeight: 36 },
  body: { marginTop: space.s, marginBottom: space.xl, fontSize: 18, lineHeight: 28 },
  signIn: { minHeight: 48, marginTop: space.s, borderRadius: radius.m, alignItems: 'center', justifyContent: 'center' },
})
