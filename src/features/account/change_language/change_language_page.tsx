import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet } from 'react-native'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { pop } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { chooseLanguage, currentLanguage, type Language } from '../../../ui/texts'
import { column, space } from '../../../ui/theme'
import { ChangeLanguageBloc, ChangeLanguageLoaded, ChangeLanguageSelected } from './change_language_bloc'
import { LanguageList } from './language_list'

/** The languages that the server offers. A tap changes to one of them at once. */
export function ChangeLanguagePage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new ChangeLanguageBloc())
  const { status, languages } = useBlocState(bloc, (state) => state)
  useEffect(() => bloc.add(new ChangeLanguageLoaded()), [bloc])

  const choose = (language: Language) => {
    void chooseLanguage(language)
    bloc.add(new ChangeLanguageSelected({ language }))
    pop()
  }

  return (
    <Page title={t('changeLanguagePage.title')}>
      <LoadedContent status={status} data={languages} onReload={() => bloc.add(new ChangeLanguageLoaded())}>
        {(offered) => (
          <ScrollView contentContainerStyle={styles.content}>
            <LanguageList offered={offered} chosen={currentLanguage()} onChosen={choose} />
          </ScrollView>
        )}
      </LoadedContent>
    </Page>
  )
}

const styles = StyleSheet.create({ content: { ...column, padding: space.s } })
