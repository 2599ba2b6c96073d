import { type LanguageData, languageTag } from '../../../api/app/language'
import { type Language, languages } from '../../../core/language'
import { ChoiceList, ChoiceRow } from '../../../ui/row'

export function appLanguageOf(serverLanguage: LanguageData): Language | undefined {
  return languages.find((language) => language === languageTag(serverLanguage))
}

interface LanguageListProps {
  readonly serverLanguages: readonly LanguageData[]
  readonly chosen: Language | undefined
  readonly onChosen: (language: Language, serverLanguage: LanguageData) => void
}

export function LanguageList({ serverLanguages, chosen, onChosen }: LanguageListProps) {
  return (
    <ChoiceList>
      {serverLanguages.map((serverLanguage) => {
        const language = appLanguageOf(serverLanguage)
        return (
          language && (
            <ChoiceRow
              key={language}
              label={serverLanguage.title ?? ''}
              isChosen={language === chosen}
              onPress={() => onChosen(language, serverLanguage)}
              testID={`language_${language}`}
            />
          )
        )
      })}
    </ChoiceList>
  )
}
