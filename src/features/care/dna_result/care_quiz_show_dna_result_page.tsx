import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { AppConfig } from '../../../session/build_settings'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { push, type Routes } from '../../../ui/navigation/navigation'
import { ChangeLanguageActionWidget } from '../../../ui/pages/app_bar_actions'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Logo } from '../../../ui/pictures/logo'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { CareQuizShowDnaResultBloc, CareQuizShowDnaResultLoaded } from './care_quiz_show_dna_result_bloc'
import { DNAResultCard } from './dna_result_card'

export function CareQuizShowDnaResultPage({ from }: Routes['/care/quiz-show-dna-result-page']) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new CareQuizShowDnaResultBloc())
  const { status, errorMessage, reports, isKitReady } = useBlocState(bloc, (state) => state)
  const language = useLanguage()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the server translates the names of the reports
  useEffect(() => bloc.add(new CareQuizShowDnaResultLoaded()), [bloc, language])

  const next = status === 'success' && (
    <Button
      label={t('careQuizShowDNAResultPage.nextButton')}
      onPress={() => (AppConfig.isCare ? push('/care-select-package') : push('/care/quiz', { from }))}
      testID="careQuizShowDNAResultPage.nextButton"
    />
  )
  return (
    <Page title={<Logo app="care" />} actions={<ChangeLanguageActionWidget />} bottom={next}>
      <LoadedContent
        status={status}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new CareQuizShowDnaResultLoaded())}
      >
        {() =>
          isKitReady ? (
            <ScrollContent>
              <Text kind="title_2" isHeader>
                {t('careQuizShowDNAResultPage.title')}
              </Text>
              <Text color="textSoft">{t('careQuizShowDNAResultPage.subtitle')}</Text>
              {reports.map((report) => (
                <DNAResultCard key={report.name} report={report} />
              ))}
            </ScrollContent>
          ) : (
            <KitNotReadyView />
          )
        }
      </LoadedContent>
    </Page>
  )
}

function KitNotReadyView() {
  const { t } = useTranslation()
  return (
    <ScrollContent style={styles.notReady}>
      <Image source={require('../../../../assets/images/register-kit.png')} style={styles.kit} />
      <Text kind="title_2" isHeader centered>
        {t('careQuizShowDNAResultPage.kitNotReady.title')}
      </Text>
      <Text color="textSoft" centered>
        {t('careQuizShowDNAResultPage.kitNotReady.subtitle')}
      </Text>
      <Text kind="subheadline" color="textSoft" centered>
        {t('careQuizShowDNAResultPage.kitNotReady.description')}
      </Text>
    </ScrollContent>
  )
}

const styles = StyleSheet.create({
  notReady: { alignItems: 'center', justifyContent: 'center' },
  kit: { width: 220, height: 160 },
})
