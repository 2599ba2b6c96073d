import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet } from 'react-native'
import { useBloc, useBlocState } from '../../ui/bloc_hooks'
import { DNALoading } from '../../ui/dna_loading'
import { Page } from '../../ui/page'
import { ServerNotResponseWidget } from '../../ui/server_not_response_widget'
import { Text } from '../../ui/text'
import { currentLanguage } from '../../ui/texts'
import { space } from '../../ui/theme'
import { TermsAndConditionsBloc, TermsAndConditionsFetched } from './terms_and_conditions_bloc'

/** On what terms the shop takes payments. */
export function TermsAndConditionsPage() {
  const { t } = useTranslation()
  const language = currentLanguage().slice(0, 2)
  const bloc = useBloc(() => new TermsAndConditionsBloc())
  const { status, policyMessages } = useBlocState(bloc, (state) => state)
  useEffect(() => bloc.add(new TermsAndConditionsFetched(language)), [bloc, language])

  return (
    <Page title={t('termsAndConditionsPage.title')}>
      <ScrollView contentContainerStyle={styles.content}>
        {status === 'inProgress' && <DNALoading />}
        {status === 'failure' && (
          <ServerNotResponseWidget onReload={() => bloc.add(new TermsAndConditionsFetched(language))} />
        )}
        {status === 'success' &&
          policyMessages.map((message) => (
            <Text key={message} style={language === 'th' && styles.thai}>
              {message}
            </Text>
          ))}
      </ScrollView>
    </Page>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: space.m, padding: space.m, paddingBottom: space.xl },
  thai: { lineHeight: 30 },
})
