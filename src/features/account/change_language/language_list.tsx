import { type LanguageData, languageTag } from '../../../api/app/language'
import { ChoiceList, ChoiceRow } from '../../../ui/row'
import { type Language, languages } from '../../../ui/texts'

/** Returns undefined if the app does not support the language. */
export function appLanguageOf(offered: LanguageData): Language | undefined {
  return languages.find((language) => language === languageTag(offered))
}

interface LanguageListProps {
  readonly offered: readonly LanguageData[]
  readonly chosen: Language | undefined
  readonly onChosen: (language: Language, offered: LanguageData) => void
}

export function LanguageList({ offered, chosen, onChosen }: LanguageListProps) {
  return (
    <ChoiceList>
      {offered.map((one) => {
        const language = appLanguageOf(one)
        return (
          language && (
            <ChoiceRow
              key={language}
              label={one.title ?? ''}
              isChosen={language === chosen}
              onPress={() => onChosen(language, one)}
              testID={`language_${language}`}
            />
          )
        )
      })}
    </ChoiceList>
  )
}
