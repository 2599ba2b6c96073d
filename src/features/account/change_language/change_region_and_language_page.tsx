import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { ScrollView, StyleSheet } from 'react-native'
import { userRepository } from '../../../session/user_repository'
import { attempt } from '../../../telemetry/error_log'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showSheet } from '../../../ui/dialogs/dialog_stack'
import { ChoiceField } from '../../../ui/forms/text_field'
import { pop, popWith } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { chooseLanguage, currentLanguage, useLanguage } from '../../../ui/texts'
import { space } from '../../../ui/theme'
import {
  ChangeLanguageBloc,
  ChangeLanguageLoaded,
  ChangeLanguageSelected,
  ChangeRegionSelected,
  SetSelectedLanguageEvent,
} from './change_language_bloc'
import { appLanguageOf, LanguageList } from './language_list'
import { Flag, RegionList } from './region_list'

export function ChangeRegionAndLanguage() {
  const { t } = useTranslation()
  const appLanguage = useLanguage()
  const bloc = useBloc(() => new ChangeLanguageBloc())
  const state = useBlocState(bloc, (state) => state)
  const { status, errorMessage, languages, selectedLanguage, locations, selectedLocation } = state
  useEffect(() => bloc.add(new ChangeLanguageLoaded()), [bloc])

  const shownLanguage = selectedLanguage ?? languages.find((language) => appLanguageOf(language) === appLanguage)

  const pickRegion = () =>
    showSheet<void>((close) => (
      <RegionList
        regions={locations}
        chosen={selectedLocation}
        onChosen={(region) => {
          bloc.add(new ChangeRegionSelected({ location: region }))
          close()
        }}
      />
    ))
  const pickLanguage = () =>
    showSheet<void>((close) => (
      <ScrollView style={styles.sheet}>
        <LanguageList
          serverLanguages={languages}
          chosen={shownLanguage && appLanguageOf(shownLanguage)}
          onChosen={(_, language) => {
            bloc.add(new SetSelectedLanguageEvent({ language }))
            close()
          }}
        />
      </ScrollView>
    ))

  return (
    <Page
      title={t('regionAndLanguage.regionAndLanguageTitle')}
      bottom={
        <>
          <Button label={t('careCalendar.save')} onPress={() => void save(bloc)} testID="region_save" />
          <Button label={t('dialog.cancelButton')} kind="outlined" onPress={pop} />
        </>
      }
    >
      <LoadedContent status={status} errorMessage={errorMessage} onReload={() => bloc.add(new ChangeLanguageLoaded())}>
        {() => (
          <ScrollContent style={styles.content}>
            <Text color="textSoft" centered>
              {t('regionAndLanguage.regionAndLanguageDescription')}
            </Text>
            <ChoiceField
              label={t('regionAndLanguage.regionTitle')}
              value={selectedLocation?.locationName ?? ''}
              picture={<Flag url={selectedLocation?.flag} />}
              onPress={pickRegion}
              testID="region_field"
            />
            <ChoiceField
              label={t('regionAndLanguage.languageTitle')}
              value={shownLanguage?.title ?? ''}
              onPress={pickLanguage}
              testID="language_field"
            />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

async function save(bloc: ChangeLanguageBloc): Promise<void> {
  const { selectedLocation, selectedLanguage, changedLocation, changedLanguage } = bloc.state
  if (changedLocation && selectedLocation?.key) {
    const { key, currency, countryCodes } = selectedLocation
    userRepository.setRegion({ key, currency, countryCodes })
  }
  const language = (selectedLanguage && appLanguageOf(selectedLanguage)) ?? currentLanguage()
  // Wait until the language has changed, because the next page loads its data in this language.
  await attempt(() => chooseLanguage(language))
  bloc.add(new ChangeLanguageSelected({ language }))
  if (changedLocation || changedLanguage) popWith('/change-region-and-language', true)
}

const styles = StyleSheet.create({
  content: { gap: space.l },
  sheet: { padding: space.s },
})
