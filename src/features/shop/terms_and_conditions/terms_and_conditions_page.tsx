import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { languageCodeOf } from '../../../core/language'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { useLanguage } from '../../../ui/texts'
import { TermsAndConditionsBloc, TermsAndConditionsFetched } from './terms_and_conditions_bloc'

export function TermsAndConditionsPage() {
  const { t } = useTranslation()
  const language = languageCodeOf(useLanguage())
  const bloc = useBloc(() => new TermsAndConditionsBloc())
  const { status, errorMessage, policyMessages } = useBlocState(bloc, (state) => state)
  useEffect(() => bloc.add(new TermsAndConditionsFetched({ language })), [bloc, language])

  return (
    <Page title={t('termsAndConditionsPage.title')}>
      <ScrollContent>
        <LoadedContent
          status={status}
          errorMessage={errorMessage}
          data={policyMessages}
          onReload={() => bloc.add(new TermsAndConditionsFetched({ language }))}
        >
          {(messages) =>
            messages.map((message, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two paragraphs can have the same text
              <Text key={index} style={language === 'th' && styles.thai}>
                {message}
              </Text>
            ))
          }
        </LoadedContent>
      </ScrollContent>
    </Page>
  )
}

const styles = StyleSheet.create({
  thai: { lineHeight: 30 },
})
