import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import type { Language } from '../../../core/language'
import { attempt } from '../../../telemetry/error_log'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { pop } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { chooseLanguage, useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import { ChangeLanguageBloc, ChangeLanguageLoaded, ChangeLanguageSelected } from './change_language_bloc'
import { LanguageList } from './language_list'

export function ChangeLanguagePage() {
  const { t } = useTranslation()
  const appLanguage = useLanguage()
  const bloc = useBloc(() => new ChangeLanguageBloc())
  const { status, errorMessage, languages } = useBlocState(bloc, (state) => state)
  useEffect(() => bloc.add(new ChangeLanguageLoaded()), [bloc])

  const choose = async (language: Language) => {
    await attempt(() => chooseLanguage(language))
    bloc.add(new ChangeLanguageSelected({ language }))
    pop()
  }

  return (
    <Page title={t('settingPage.menu.changeLanguage')}>
      <LoadedContent
        status={status}
        errorMessage={errorMessage}
        data={languages}
        onReload={() => bloc.add(new ChangeLanguageLoaded())}
      >
        {(serverLanguages) => (
          <ScrollContent style={styles.content}>
            <LanguageList serverLanguages={serverLanguages} chosen={appLanguage} onChosen={choose} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 0, paddingVertical: space.s } })
